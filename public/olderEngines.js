// Polyfills for functions that the app uses, but that its oldest browsers or the phones' JavaScript engine lack. Old
// browsers load this file through index.html; metro.config.cjs puts it at the start of the phones' bundles.
/* oxlint-disable unicorn/no-array-reverse, unicorn/no-array-sort */
(() => {
  /** Adds the functions that `owner` lacks. They aren't enumerable, so that `for…in` loops don't see them. */
  const add = (owner, functions) => {
    for (const [name, value] of Object.entries(functions))
      if (!(name in owner)) Object.defineProperty(owner, name, { value, configurable: true, writable: true });
  };

  add(Array.prototype, {
    toReversed() {
      return [...this].reverse();
    },
    toSorted(compare) {
      return [...this].sort(compare);
    },
    toSpliced(...change) {
      const copy = [...this];
      copy.splice(...change);
      return copy;
    },
  });

  // React Native provides the rest on phones.
  if (typeof document === 'undefined') return;

  add(URL, {
    canParse(address, base) {
      try {
        return Boolean(new URL(address, base));
      } catch {
        return false;
      }
    },
  });

  add(AbortSignal, {
    any(signals) {
      const first = new AbortController();
      for (const signal of signals) {
        if (signal.aborted) first.abort(signal.reason);
        signal.addEventListener('abort', () => first.abort(signal.reason), { signal: first.signal });
      }
      return first.signal;
    },
  });

  add(Element.prototype, {
    checkVisibility({ visibilityProperty } = {}) {
      return (
        this.getClientRects().length > 0 && !(visibilityProperty && getComputedStyle(this).visibility !== 'visible')
      );
    },
  });
})();
