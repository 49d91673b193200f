/*
 * Keeps six independent values, each with a setter that replaces it whole. Nothing here resets
 * them, so a value stays until it is set again, also for the next picker that reads it.
 */
import type { Person } from '@contract'
import { defineStore } from 'pinia'
import { ref } from 'vue'

/** What a page hands to the picker that it opens next. */
export const useSelectStore = defineStore('select', () => {
  const defaultAreaCode = ref<{ id?: string }>({})
  const defaultSelectDepartment = ref<Pick<Person, 'user_id'>[]>([])
  const disabledDepartment = ref<string[]>([])
  const defaultSelectPeople = ref<Person[]>([])
  const representativeList = ref<Person[]>([])
  const editorContent = ref('')

  return {
    defaultAreaCode,
    defaultSelectDepartment,
    disabledDepartment,
    defaultSelectPeople,
    representativeList,
    editorContent,
    SET_DEFAULT_AREA_CODE: (value: { id?: string }) => { defaultAreaCode.value = value },
    setDefaultDepartment: (value: Pick<Person, 'user_id'>[]) => { defaultSelectDepartment.value = value },
    setDisabledDepartment: (value: string[]) => { disabledDepartment.value = value },
    // The store wraps the given array and doesn't copy it: changes made in place through the store
    // also reach the caller's array.
    setdefaultSelectPeople: (value: Person[]) => { defaultSelectPeople.value = value },
    setRepresentativeList: (value: Person[]) => { representativeList.value = value },
    setEditorContent: (value: string) => { editorContent.value = value },
  }
})
