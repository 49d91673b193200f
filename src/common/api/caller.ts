/** Who calls the back end: the stores fill it in, the client only reads. */
export const caller = {
  osName: '',
  deviceId: '',
  oaid: '',
  version: '',
  /** The server says that the login is over. */
  loginEnded: () => {},
}
