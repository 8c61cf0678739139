import { createContext } from 'react';

import { MAX_TEXT_SCALE } from '../../hooks/useScreenSize';

/** Text grows at most by this factor if the user has set a larger font size on the phone. */
export const MaxFontScaleContext = createContext(MAX_TEXT_SCALE);
