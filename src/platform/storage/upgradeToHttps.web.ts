/** An HTTPS page can't load anything by plain http. */
export const upgradeToHttps = (address: string) =>
  window.location.protocol === 'https:' ? address.replace(/^http:/i, 'https:') : address;
