/** 138****0001: enough to know one's own number by. */
export const maskPhone = (phone: string) => phone.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2');
