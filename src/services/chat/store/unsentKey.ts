/** Where the phone keeps what somebody has yet to send. */
export const unsentKey = (owner: string) => `@chat_unsent:${owner}`;
