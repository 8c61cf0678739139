import { unlockAudioOnFirstTap } from '../platform/media/audioElement.web';

/** In a browser nothing has to stand before the first screen: each service starts when it is first used. */
export const startServices = async (): Promise<void> => unlockAudioOnFirstTap();
