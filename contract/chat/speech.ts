export interface SpeechEndpoints {
  /** Reads a text aloud, in a man's (3) or a woman's (111) voice. */
  'POST /bai-ai/bai-ai-voice': { params: { code: 1, voice: number, txt: string }, data: { url: string } }
  'POST /bai-ai/bai-ai-translate': { params: { code: 1, to: 'zh' | 'en', q: string }, data: { dst: string } }
}
