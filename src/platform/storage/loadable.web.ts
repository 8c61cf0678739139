/** A page that has come by https gets nothing by plain http. */
export const loadable = (address: string) =>
  window.location.protocol === 'https:' ? address.replace(/^http:/i, 'https:') : address;
