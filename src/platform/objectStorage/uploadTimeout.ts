const MIB = 1024 * 1024;

/**
 * Returns the maximum time for an upload of `size` bytes: two minutes per megabyte, which is enough for a slow
 * connection.
 */
export const getUploadTimeoutMs = (size = 0) => 120_000 * Math.max(1, Math.ceil(size / MIB));
