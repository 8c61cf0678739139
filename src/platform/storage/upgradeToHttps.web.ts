/** Changes an http: URL to https: if the page itself uses HTTPS. Such a page can't load http: URLs. */
export const upgradeToHttps = (address: string) =>
  window.location.protocol === 'https:' ? address.replace(/^http:/i, 'https:') : address;
