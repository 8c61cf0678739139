import { createContext, useContext } from 'react';

/** Somebody may run a shop and look after a region: what they came for this time. */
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
