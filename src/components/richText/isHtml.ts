/** Plain texts have angle brackets, too, as around `<service@lumora.example>`: only elements have names like `p`. */
export const isHtml = (text: string): boolean => /<(!|\/?[a-z][a-z\d]*[\s/>])/i.test(text);
