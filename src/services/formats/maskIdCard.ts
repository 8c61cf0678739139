/**
 * Returns a text such as "5201**********0042", the format that the server uses as well. Hides a shorter text
 * completely, because it isn't a valid ID number.
 */
export const maskIdCard = (idCard: string): string =>
  idCard.length > 8 ? idCard.replace(/^(.{4}).*(.{4})$/, '$1**********$2') : '*'.repeat(idCard.length);
