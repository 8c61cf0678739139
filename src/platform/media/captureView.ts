import type { ViewInstance } from 'react-native';
import { captureRef } from 'react-native-view-shot';

import { toFileUrl } from '../storage/localFiles';

/**
 * Returns the URL of a PNG image of the view as it is now. The view needs `collapsable={false}`, and its images must
 * have loaded. Other views may cover it, but it must lie inside the window.
 */
export const captureView = async (view: ViewInstance): Promise<string> => toFileUrl(await captureRef(view));
