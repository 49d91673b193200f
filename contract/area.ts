export interface City { id: string, name: string }

export interface AreaEndpoints {
  /** The cities that are asked for most, and all of them. */
  'GET /public/provincial-and-urban-areas': { params: { code: '1' }, data: { popular?: City[], list: City[] } }
}
