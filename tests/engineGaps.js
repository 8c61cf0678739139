// Removes functions that Node.js has, but that Hermes lacks, the phones' JavaScript engine. This must be a plain
// script, so that it can run in any context. Hermes lacks `WebAssembly`, too, but some tests need it to calculate
// layouts. Hermes also can't read regular expressions with the flag `v`. Only a test on a real phone can show whether
// it has `TextDecoder`.
(() => {
  const iteratorPrototype = Object.getPrototypeOf(Object.getPrototypeOf([].values()));
  const missingFeatures = [
    [globalThis, 'Atomics FinalizationRegistry Iterator SharedArrayBuffer TextDecoder'],
    [Array, 'fromAsync'],
    [Array.prototype, 'toSorted'],
    [Object.getPrototypeOf(Uint8Array.prototype), 'toReversed toSorted with'],
    [iteratorPrototype, 'drop every filter find flatMap forEach map reduce some take toArray'],
    [Map, 'groupBy'],
    [Object, 'groupBy'],
    [Promise, 'try withResolvers'],
    [Set.prototype, 'difference intersection isDisjointFrom isSubsetOf isSupersetOf symmetricDifference union'],
  ];
  for (const [owner, names] of missingFeatures) for (const name of names.split(' ')) delete owner[name];
})();
