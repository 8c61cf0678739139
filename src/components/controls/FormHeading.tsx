import { View, type TextInstance } from 'react-native';

import { AppText } from '../base/AppText';

interface Props {
  title: string;
  hint?: string;
  /** Uses a smaller title, for the fields of a single card. */
  inCard?: boolean;
  ref?: React.Ref<TextInstance>;
}

export const FormHeading = ({ title, hint, inCard, ref }: Props) => (
  <View>
    <AppText ref={ref} kind={inCard ? 'title' : 'heading'} accessibilityRole="header">
      {title}
    </AppText>
    {hint && (
      <AppText kind="small" color="textSoft">
        {hint}
      </AppText>
    )}
  </View>
);
