import { NumberText } from '../base/NumberText';

export interface SpokenNumberTextProps extends React.ComponentProps<typeof NumberText> {
  /** Read by screen readers instead of the visible parts, such as "12.50 元" for ¥ and 12.50. */
  spokenText: string;
}

export const SpokenNumberText = ({ spokenText, ...props }: SpokenNumberTextProps) => (
  <NumberText accessibilityLabel={spokenText} {...props} />
);
