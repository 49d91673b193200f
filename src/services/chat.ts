/** The chat loads when somebody goes there, not with the first page. */
export const chat = async () => (await import('@/store/modules/chat')).useChatStore()
