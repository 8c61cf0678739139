import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { ConsumerAccount, UserProfile } from '../api/account/profile';

/** Who is signed in, as the platform last told it. Lives in memory only and ends with the session. */
interface UserState {
  profile: UserProfile | null;
  consumerAccount: ConsumerAccount | null;
}

const initialState: UserState = { profile: null, consumerAccount: null };

const userSlice = createSlice({
  name: 'user',
  initialState,
  reducers: {
    setUserProfile(state, { payload }: PayloadAction<UserProfile>) {
      state.profile = payload;
    },
    /** Changes some fields of a profile that is known already. */
    updateUserProfile(state, { payload }: PayloadAction<Partial<UserProfile>>) {
      if (state.profile) state.profile = { ...state.profile, ...payload };
    },
    clearUserProfile(state) {
      state.profile = null;
    },
    setConsumerAccount(state, { payload }: PayloadAction<ConsumerAccount>) {
      state.consumerAccount = payload;
    },
    /** Changes some fields of an account that is known already. */
    updateConsumerAccount(state, { payload }: PayloadAction<Partial<ConsumerAccount>>) {
      if (state.consumerAccount) state.consumerAccount = { ...state.consumerAccount, ...payload };
    },
    clearConsumerAccount(state) {
      state.consumerAccount = null;
    },
  },
});

export const {
  setUserProfile,
  updateUserProfile,
  clearUserProfile,
  setConsumerAccount,
  updateConsumerAccount,
  clearConsumerAccount,
} = userSlice.actions;

export const userReducer = userSlice.reducer;
