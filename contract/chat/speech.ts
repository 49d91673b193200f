/** Something to listen to. `code` '0': the address is a path of the server. */
export interface Spoken { url: string, code?: string, title?: string, img?: string }

/** `code` 1: a text that is sent. 0: all of what a circle shares, found by its id and kind. */
interface Item { code: 0, id: string, label: string }

export interface SpeechEndpoints {
  /** Without a `url` the server still works on it: the answer is asked about as it came. */
  'POST /bai-ai/bai-ai-voice': { params: { code: 1, voice: number, txt: string } | Item & { voice: number }, data: Spoken & { name?: { name: string } } }
  'GET /bai-ai/response-voice': { params: object, data: Spoken & { code: string, name?: string } }
  'POST /bai-ai/bai-ai-translate': { params: { code: 1, to: 'zh' | 'en', q: string } | Item & { to: 'zh' | 'en' }, data: { dst: string } }
}
