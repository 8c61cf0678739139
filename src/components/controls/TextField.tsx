import { useState } from 'react';
import { StyleSheet, TextInput, View, type TextInputProps } from 'react-native';

import { AppText } from '../base/AppText';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, radius, space, typography } from '../tokens';
import { IconButton } from './IconButton';

export interface TextFieldProps extends Omit<TextInputProps, 'style' | 'value' | 'onChangeText'> {
  value: string;
  onChangeText: (text: string) => void;
  /** Above the field; a placeholder alone vanishes when one starts to type. */
  label?: string;
  icon?: GlyphName;
  /** At the end of the field: a button or a unit. */
  end?: React.ReactNode;
  /** What is wrong with the text, in words that help. */
  error?: string;
  ref?: React.Ref<TextInput>;
}

export function TextField({ label, icon, end, error, multiline, ref, onFocus, onBlur, ...props }: TextFieldProps) {
  const [focused, setFocused] = useState(false);
  return (
    <View style={styles.field}>
      {label && (
        <AppText kind="small" color="textSoft">
          {label}
        </AppText>
      )}
      <View style={[styles.box, focused && styles.focused, Boolean(error) && styles.wrong, multiline && styles.tall]}>
        {icon && <Icon name={icon} size={20} color={focused ? 'accent' : 'textFaint'} />}
        <TextInput
          ref={ref}
          accessibilityLabel={label ?? props.placeholder}
          placeholderTextColor={colors.textFaint}
          selectionColor={colors.accent}
          multiline={multiline}
          style={[styles.input, multiline && styles.paragraph]}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          {...props}
        />
        {end}
      </View>
      {error && (
        <AppText kind="small" color="danger" accessibilityLiveRegion="polite">
          {error}
        </AppText>
      )}
    </View>
  );
}

/** Hidden while typing, until the eye is pressed. */
export function PasswordField(props: Omit<TextFieldProps, 'end' | 'secureTextEntry'>) {
  const [visible, setVisible] = useState(false);
  return (
    <TextField
      icon="xmima"
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="current-password"
      textContentType="password"
      secureTextEntry={!visible}
      end={
        <IconButton
          name={visible ? 'eye' : 'eyeOff'}
          size={20}
          color="textFaint"
          label={visible ? '隐藏密码' : '显示密码'}
          onPress={() => setVisible(!visible)}
        />
      }
      {...props}
    />
  );
}

const styles = StyleSheet.create({
  // Beside other things, it takes the room that is left.
  field: { flexShrink: 1, gap: space.s },
  box: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingLeft: space.l,
    paddingRight: space.xs,
    borderRadius: radius.l,
    borderWidth: 1,
    borderColor: colors.transparent,
    backgroundColor: colors.sunken,
  },
  focused: { borderColor: colors.accent, backgroundColor: colors.card },
  wrong: { borderColor: colors.danger },
  tall: { alignItems: 'flex-start', paddingVertical: space.m },
  input: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingVertical: 0,
    paddingRight: space.m,
    fontSize: typography.body.fontSize + 1,
    color: colors.text,
    outlineWidth: 0,
  },
  paragraph: { minHeight: 88, lineHeight: typography.body.lineHeight, textAlignVertical: 'top' },
});
