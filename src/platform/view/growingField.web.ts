import type { TextInputInstance, TextInputProps } from 'react-native';

/** Browsers begin with two lines unless they are told. */
export const oneLineAtFirst: Pick<TextInputProps, 'numberOfLines'> = { numberOfLines: 1 };

/** By the style `fieldSizing`, which Safari knows only since 26.2. */
const GROWS_BY_ITSELF = CSS.supports('field-sizing', 'content');

export function growToWords(field: TextInputInstance): void {
  if (GROWS_BY_ITSELF) return;
  const area = field as unknown as HTMLTextAreaElement;
  const around = area.parentElement!;
  // Meanwhile nothing above may move: a talk would lose its end.
  around.style.height = `${around.offsetHeight}px`;
  area.style.height = 'auto';
  area.style.height = `${area.scrollHeight}px`;
  around.style.height = '';
}
