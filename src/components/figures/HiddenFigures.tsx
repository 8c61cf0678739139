import { createContext, use, useState } from 'react';

import { IconButton } from '../controls/IconButton';
import type { Color } from '../tokens';

const Hiding = createContext({ hidden: false, toggle: () => {} });

/** One card whose sums people may hide from those around them: every `Money` in it follows its `HideButton`. */
export function HiddenFigures({ children }: { children: React.ReactNode }) {
  const [hidden, setHidden] = useState(false);
  return <Hiding value={{ hidden, toggle: () => setHidden(!hidden) }}>{children}</Hiding>;
}

export const useHidden = () => use(Hiding).hidden;

/** The eye of a `HiddenFigures`. */
export function HideButton({ color = 'textSoft' }: { color?: Color }) {
  const { hidden, toggle } = use(Hiding);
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
