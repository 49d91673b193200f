/** A button that sets a format, or takes it off where it is set. Without `on` any value of the format counts as set. */
interface FormatTool { title: string, icon: string, format: string, value: unknown, on?: unknown }
/**
 * These carry no format or value, only the name of what is to be done, so whoever handles a tap
 * needs a branch for each name.
 */
interface ActionTool { title: string, icon: string, action: 'colour' | 'plain' | 'date' | 'divider' | 'image' | 'undo' | 'redo' | 'clear' }
/**
 * The two kinds share no field that tells them apart by value; test for the presence of `action`
 * or `format`.
 */
export type Tool = FormatTool | ActionTool

/**
 * Tools that share a format need `on`. With centred text, a left button without it would count as
 * set and take the alignment off instead of changing it. Line height has a single button and no
 * `on`, so a height of 1.5 from pasted text counts as set, too, and a tap removes it. Names such
 * as lineHeight and backgroundColor must match those registered in writer.ts, and an `align` value
 * must be on the whitelist there.
 */
export const tools: Tool[] = [
  { title: '加粗', icon: 'text-b', format: 'bold', value: true },
  { title: '文字颜色', icon: 'palette', action: 'colour' },
  { title: '斜体', icon: 'text-italic', format: 'italic', value: true },
  { title: '下划线', icon: 'text-underline', format: 'underline', value: true },
  { title: '删除线', icon: 'text-strikethrough', format: 'strike', value: true },
  { title: '左对齐', icon: 'text-align-left', format: 'align', value: 'left', on: 'left' },
  { title: '居中', icon: 'text-align-center', format: 'align', value: 'center', on: 'center' },
  { title: '右对齐', icon: 'text-align-right', format: 'align', value: 'right', on: 'right' },
  { title: '两端对齐', icon: 'text-align-justify', format: 'align', value: 'justify', on: 'justify' },
  { title: '行高', icon: 'arrows-vertical', format: 'lineHeight', value: '2' },
  { title: '字间距', icon: 'arrows-horizontal', format: 'letterSpacing', value: '2em' },
  { title: '段前距', icon: 'arrow-line-down', format: 'marginTop', value: '20px' },
  { title: '段后距', icon: 'arrow-line-up', format: 'marginBottom', value: '20px' },
  { title: '清除格式', icon: 'eraser', action: 'plain' },
  { title: '字体', icon: 'text-aa', format: 'fontFamily', value: 'Pacifico' },
  { title: '大号字', icon: 'text-t', format: 'fontSize', value: '24px', on: '24px' },
  { title: '背景色', icon: 'highlighter-circle', format: 'backgroundColor', value: '#00ff00', on: '#00ff00' },
  { title: '日期', icon: 'calendar-blank', action: 'date' },
  { title: '待办列表', icon: 'list-checks', format: 'list', value: 'unchecked', on: 'unchecked' },
  { title: '有序列表', icon: 'list-numbers', format: 'list', value: 'ordered', on: 'ordered' },
  { title: '无序列表', icon: 'list-bullets', format: 'list', value: 'bullet', on: 'bullet' },
  { title: '分割线', icon: 'minus', action: 'divider' },
  { title: '图片', icon: 'image', action: 'image' },
  { title: '标题', icon: 'text-h-one', format: 'header', value: 1, on: 1 },
  { title: '下标', icon: 'text-subscript', format: 'script', value: 'sub', on: 'sub' },
  { title: '上标', icon: 'text-superscript', format: 'script', value: 'super', on: 'super' },
  { title: '撤销', icon: 'arrow-u-up-left', action: 'undo' },
  { title: '重做', icon: 'arrow-u-up-right', action: 'redo' },
  { title: '清空', icon: 'trash', action: 'clear' },
]

/**
 * Ten fixed colours as six-digit hex. The highlight tool above does not draw on them, as it has
 * one value of its own.
 */
export const palette = ['#FFFFFF', '#FF0000', '#00FF00', '#0000FF', '#FF00FF', '#00FFFF', '#FFFF00', '#000000', '#70DB93', '#FF7F00']
