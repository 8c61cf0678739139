import { View, type TextInstance } from 'react-native';

import { AppText } from '../base/AppText';

interface Props {
  title: string;
  hint?: string;
  /** Over the fields of one card. */
  inCard?: boolean;
  ref?: React.Ref<TextInstance>;
}

/** What a form, or a part of it, is about. */
export const FormHead = ({ title, hint, inCard, ref }: Props) => (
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
