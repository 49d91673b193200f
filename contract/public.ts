export interface PublicEndpoints {
  'GET /public/get-user-agreement': { params: { code: string }, data: string }
}
