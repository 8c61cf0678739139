import { unlockAudioOnFirstTap } from '../platform/media/audioElement.web';

/**
 * In browsers, each service starts when it is first used. Only the sound must be unlocked now, because this needs the
 * user's first tap.
 */
export const startServices = async (): Promise<void> => unlockAudioOnFirstTap();
