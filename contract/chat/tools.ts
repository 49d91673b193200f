/** A tool that a room offers. `img` is a stored picture, `iconfont` a glyph of the app's own. */
export interface SmallTool {
  name: string
  /** 'findPartner', 'wordTraining', 'distance', 'predestination', 'tacitUnderstanding', 'positioning'; others do nothing here. */
  type: string
  img?: string
  imgMode?: string
  iconfont?: string
  iconfontStyle?: string
}

export interface MatchingOption { id: string, title: string, icon?: string }

/** A word and what it may mean. */
export interface PracticeWord { word: string, meaning: string, options: string[] }

export interface ToolEndpoints {
  'GET /small-tools/get-small-tools': { params: { room_id: string }, data: { list: SmallTool[] } }
  /** What a matching test asks. With `matching` '2' the test of fate, without it the one of harmony. */
  'GET /small-tools/get-tacit-understanding': { params: { matching?: '2' }, data: { matching_value_type_list: MatchingOption[] } }
  'GET /small-tools/word-practice': { params: object, data: { url: PracticeWord[] } }
  /** What somebody has reached in a circle's room. */
  'POST /small-tools/word-practice': { params: { code: '2', score: number, room_id: string }, data: '' }
}
