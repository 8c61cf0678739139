import { CHAT_SDK_APP_ID } from '../../config/settings';

export const IM_CONFIG = {
  SDK_APP_ID: CHAT_SDK_APP_ID,
  /** The app's own numbers for the log levels. The SDK is started with `INFO`. */
  LOG_LEVEL: { NONE: 0, DEBUG: 4, INFO: 1, WARN: 2, ERROR: 3 },
} as const;
