/** Registers and banks know a name by this dot alone, and without gaps, however it is printed or typed. */
export const asRegistered = (name: string): string =>
  name
    .trim()
    .replace(
      /(\p{Script=Han})\s*([·•‧∙・･．.]?)\s*(?=\p{Script=Han})/gu,
      (_all, sign: string, dot) => sign + (dot && '·'),
    );
