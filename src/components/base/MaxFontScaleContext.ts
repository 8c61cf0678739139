import { createContext } from 'react';

import { MAX_TEXT_SCALE } from '../../hooks/useScreenSize';

/** How many times larger text may get when the user has set a larger font size on the phone. */
export const MaxFontScaleContext = createContext(MAX_TEXT_SCALE);
