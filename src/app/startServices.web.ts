import { beginSoundWithFirstTap } from '../platform/media/firstTap.web';

/** In a browser nothing has to stand before the first screen: each service starts when it is first used. */
export const startServices = async (): Promise<void> => beginSoundWithFirstTap();
