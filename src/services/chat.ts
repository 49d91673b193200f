/** The chat loads when somebody goes there, not with the first page. */
export const chat = async () => (await import('@/store/modules/chat')).useChatStore()

/** Opens customer service, which reads this first. */
export async function askService(msg: string): Promise<void> {
  const store = await chat()
  store.SET_CHAT_MSG({ type: 'once', msg })
  await store.navService()
}
