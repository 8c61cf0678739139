/** Large, and logs as it starts: it is loaded when somebody first logs into chat. */
export const loadSdk = async () => (await import('@tencentcloud/chat')).default;
