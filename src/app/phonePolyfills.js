// Polyfills for functions that the app uses, but that the phones' JavaScript engine lacks. metro.config.cjs puts this
// file at the start of the phones' bundles, so it can't import anything.
const { prototype: lists } = Array;
if (!lists.toSorted)
  Object.defineProperty(lists, 'toSorted', {
    value(compare) {
      // oxlint-disable-next-line unicorn/no-array-sort
      return [...this].sort(compare);
    },
    configurable: true,
    writable: true,
  });
