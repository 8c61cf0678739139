export const getUnsentKey = (owner: string) => `@chat_unsent:${owner}`;
