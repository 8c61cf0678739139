/** Loads the vendor's SDK at the first login, because it is large and writes logs as soon as it is loaded. */
export const loadSdk = async () => (await import('@tencentcloud/chat')).default;
