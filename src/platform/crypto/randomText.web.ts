/** A browser makes ready ids only for pages that came over HTTPS; random bytes it gives to all. */
export const randomText = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('');
