/**
 * A back end for unit tests: answers by path, and what was sent. An answer may be a promise; a path without one gets ''.
 * `vi.mock('@/common/api/api', () => import('@/common/api/testing'))`
 */
export const server = {
  answers: {} as Record<string, unknown>,
  sent: [] as [path: string, params: object][],
  sentTo: (path: string) => server.sent.filter(([to]) => to === path).map(([, params]) => params),
  reset() {
    server.answers = {}
    server.sent = []
  },
}

async function answer(path: string, params: object) {
  server.sent.push([path, structuredClone(params)])
  return { code: 200, msg: '', data: await server.answers[path] ?? '' }
}

export const $http = { get: answer, post: answer }
