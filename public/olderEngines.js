// What the app calls, and neither the oldest of its browsers nor the engine of phones has. Such browsers load it by
// index.html; in the phones' bundles it stands before everything else: see metro.config.cjs.
/* oxlint-disable unicorn/no-array-reverse, unicorn/no-array-sort */
(() => {
  /** Not seen by those who go through an object's names. */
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

  // A phone brings the rest itself, later.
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
