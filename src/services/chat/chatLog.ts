/** Writes nothing, because log lines would contain private messages. The calls only document which step has failed. */
export const imWarn = (..._details: unknown[]): void => {};
