/**
 * Returns a Chinese name as banks and authorities write it: without spaces, and with "·" between its parts, such as
 * 买买提·艾力.
 */
export const normalizeLegalName = (name: string): string =>
  name
    .trim()
    .replace(
      /(\p{Script=Han})\s*([·•‧∙・･．.]?)\s*(?=\p{Script=Han})/gu,
      (_all, sign: string, dot) => sign + (dot && '·'),
    );
