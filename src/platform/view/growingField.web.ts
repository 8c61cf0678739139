import type { TextInputInstance, TextInputProps } from 'react-native';

/** Without this, browsers start with two lines. */
export const startWithOneLineProps: Pick<TextInputProps, 'numberOfLines'> = { numberOfLines: 1 };

/**
 * Whether the browser adjusts the height by itself, with the style `fieldSizing`. Safari can do so only since version
 * 26.2.
 */
const SUPPORTS_FIELD_SIZING = CSS.supports('field-sizing', 'content');

export function fitHeightToText(field: TextInputInstance): void {
  if (SUPPORTS_FIELD_SIZING) return;
  const textArea = field as unknown as HTMLTextAreaElement;
  const container = textArea.parentElement!;
  // Keep the container's height while measuring. Otherwise, the chat above the field would no longer be scrolled to its
  // end.
  container.style.height = `${container.offsetHeight}px`;
  textArea.style.height = 'auto';
  textArea.style.height = `${textArea.scrollHeight}px`;
  container.style.height = '';
}
