// Takes away what Node.js has and the phones' engine, Hermes, lacks. It reads no regular expression with the flag `v`
// either. `WebAssembly`, which it lacks, too, stays for what measures layouts in tests. A plain script, so that it runs in
// any realm. Whether Hermes has a `TextDecoder`, only a phone can tell.
(() => {
  const iterator = Object.getPrototypeOf(Object.getPrototypeOf([].values()));
  const lacking = [
    [globalThis, 'Atomics FinalizationRegistry Iterator SharedArrayBuffer TextDecoder'],
    [Array, 'fromAsync'],
    [Array.prototype, 'toSorted'],
    [Object.getPrototypeOf(Uint8Array.prototype), 'toReversed toSorted with'],
    [iterator, 'drop every filter find flatMap forEach map reduce some take toArray'],
    [Map, 'groupBy'],
    [Object, 'groupBy'],
    [Promise, 'try withResolvers'],
    [Set.prototype, 'difference intersection isDisjointFrom isSubsetOf isSupersetOf symmetricDifference union'],
  ];
  for (const [owner, names] of lacking) for (const name of names.split(' ')) delete owner[name];
})();
