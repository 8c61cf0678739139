import { createContext, useContext } from 'react';

/** The role in which the user has opened the business part of the app. One user may have several roles. */
export type BuzRole = 'merchant' | 'agent' | 'factory';

interface RoleContextValue {
  role: BuzRole;
  setRole: (role: BuzRole) => void;
}

export const RoleContext = createContext<RoleContextValue | undefined>(undefined);

export function useBuzRole(): RoleContextValue {
  const value = useContext(RoleContext);
  if (!value) throw new Error('useBuzRole must be used within Buz');
  return value;
}
