import { createContext, use, useState } from 'react';

import { IconButton } from '../controls/IconButton';
import type { Color } from '../tokens';

const HiddenAmountsContext = createContext({ hidden: false, toggle: () => {} });

/**
 * Lets the user hide the amounts on a card from people nearby. Every `Amount` inside follows the `HideAmountsButton`.
 */
export function HideableAmounts({ children }: { children: React.ReactNode }) {
  const [hidden, setHidden] = useState(false);
  return <HiddenAmountsContext value={{ hidden, toggle: () => setHidden(!hidden) }}>{children}</HiddenAmountsContext>;
}

export const useAreAmountsHidden = () => use(HiddenAmountsContext).hidden;

/** An eye icon that hides or shows all amounts in the surrounding `HideableAmounts`. */
export function HideAmountsButton({ color = 'textSoft' }: { color?: Color }) {
  const { hidden, toggle } = use(HiddenAmountsContext);
  return (
    <IconButton
      name={hidden ? 'eyeOff' : 'eye'}
      size={20}
      color={color}
      label={hidden ? '显示金额' : '隐藏金额'}
      onPress={toggle}
    />
  );
}
