import { Figure } from '../base/Figure';

export interface SpokenProps extends React.ComponentProps<typeof Figure> {
  /** What people hear in place of the pieces that others see. */
  words: string;
}

export const Spoken = ({ words, ...props }: SpokenProps) => <Figure accessibilityLabel={words} {...props} />;
