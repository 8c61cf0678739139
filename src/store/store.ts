import { configureStore } from '@reduxjs/toolkit';
import { useSelector } from 'react-redux';

import { cityReducer } from './city';
import { userReducer } from './user';

/** The little state that many screens share; one instance for the consumer and the business side. */
export const store = configureStore({
  reducer: {
    city: cityReducer,
    user: userReducer,
  },
});

export type RootState = ReturnType<typeof store.getState>;

export const useAppSelector = useSelector.withTypes<RootState>();
