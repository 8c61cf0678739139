/** Uses `getRandomValues`, because browsers have `crypto.randomUUID` only on HTTPS pages. */
export const createRandomId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('');
