/**
 * Writes nothing, because log lines would contain private messages. The calls only show in the code what has failed.
 */
export const imWarn = (..._details: unknown[]): void => {};
