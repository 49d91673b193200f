export interface Circle {
  id: string
  name: string
  picture: string
}

export interface CircleEndpoints {
  'GET /circle/list': {
    params: { page: number, num: number, v: number, suggest: string, release: string }
    data: { list: Circle[], clubs?: string, count: number }
  }
}
