/**
 * Holds HTML texts: agreements under their number, and the report notice.
 */
export const agreements: Record<string, string> = { 1: '<h3>用户协议</h3>', 2: '<h3>隐私政策</h3>' }
export const reportNotice = '<h3>投诉须知</h3>'
