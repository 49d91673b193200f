/** What can be done with messages and cards that are there already. */
export interface OperationEndpoints {
  /** Feedback groups: keeps a text among the common questions (2) or the wishes (1). */
  'POST /live-chat/repeat-plus-one': { params: { server_id: string, describe: string, code: 1 | 2 }, data: '' }
  'POST /live-chat/synchronous-transfer-station': { params: { server_id: string, client_id: string, mess_id: string }, data: '' }

  /** Messages of a circle as a post. `label_id` '' for all but cards. */
  'POST /dynamic/room-share-to-dynamic': { params: { room_id: string, value: { message_id: string, label_id: string }[] }, data: '' }
  /** Counts a share. `destination`: '0' WeChat, '1' friend, '2' group, '3' circle, '4' feed. */
  'POST /circle/content-sharing': { params: { sid: string, label_id: string, destination: string, destination_id: string }, data: '' }
}
