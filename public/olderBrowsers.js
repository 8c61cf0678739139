// What the app calls and the oldest of its browsers don't have. Only they load it: see index.html.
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
