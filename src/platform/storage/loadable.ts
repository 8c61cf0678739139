/**
 * Where a phone's own code may load something from: it takes nothing by plain http in a release. Older records still name
 * pictures and films that way, which lie behind https by now.
 */
export const loadable = (address: string) => (__DEV__ ? address : address.replace(/^http:/i, 'https:'));
