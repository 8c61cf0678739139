/** Customer service writes from accounts of its own, who are nobody's friends. */
export const isStaff = (userID = ''): boolean => userID.startsWith('service');
