/** Returns whether a text is HTML. Plain text may also contain angle brackets, as in `<service@lumora.example>`. */
export const isHtml = (text: string): boolean => /<(!|\/?[a-z][a-z\d]*[\s/>])/i.test(text);
