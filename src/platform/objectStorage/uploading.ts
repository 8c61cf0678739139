const MIB = 1024 * 1024;

/** How long bytes may be on their way, also on a slow line; whoever waits longer waits for nothing. */
export const uploadLimitMs = (size = 0) => 120_000 * Math.max(1, Math.ceil(size / MIB));
