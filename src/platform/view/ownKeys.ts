/** Whether keyboards of other makers could read a password. A phone lets none of them write into such a field. */
export const needsOwnKeys = false;
