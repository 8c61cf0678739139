import { createContext } from 'react';

import { GROWTH } from '../../hooks/useScreenSize';

/** So far words and figures follow the text size that people have set on their phone. */
export const WordGrowth = createContext(GROWTH);
