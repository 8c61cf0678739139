/** Returns whether this is an account of the customer service. Such accounts are never shown as friends. */
export const isCustomerServiceAccount = (userID = ''): boolean => userID.startsWith('service');
