/** 5201**********0042, as the platform masks it elsewhere. A shorter number, which is none, is hidden whole. */
export const maskIdCard = (idCard: string): string =>
  idCard.length > 8 ? idCard.replace(/^(.{4}).*(.{4})$/, '$1**********$2') : '*'.repeat(idCard.length);
