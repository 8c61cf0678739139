/** Chat writes nothing to the log: its lines would carry what people say to each other. */
export const imWarn = (..._details: unknown[]): void => {};
