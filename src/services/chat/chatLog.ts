/**
 * Writes nothing, by intent: such lines would carry what people say to each other. Its calls only tell whoever reads the
 * code what has failed.
 */
export const imWarn = (..._details: unknown[]): void => {};
