/** Chat writes nothing to the log: its lines would carry what people say to each other. */
export const IM_DEBUG_ENABLED = false;

const silent = (..._details: unknown[]): void => {};

export const imLog = silent;
export const imInfo = silent;
export const imWarn = silent;
export const imError = silent;
export const imDebug = silent;
