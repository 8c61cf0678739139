import type { ViewInstance } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import { fileAddress } from '../storage/localFiles';

/**
 * A view as a PNG file, as it is drawn now. It may lie under the page but not outside the window, and needs
 * `collapsable={false}`; its pictures must have arrived.
 */
export const captureView = async (view: ViewInstance): Promise<string> => fileAddress(await captureRef(view));
