import { useEffect, useId, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View, type TextInputInstance, type TextInputProps } from 'react-native';

import type { FormHandle } from '../../hooks/formContainer';
import { useScreenSize } from '../../hooks/useScreenSize';
import { enterSends, putKeyboardAway } from '../../platform/view/enterKey';
import { keepFocus } from '../../platform/view/keepFocus';
import { tellPasswordRules } from '../../platform/view/passwordRules';
import { AppText } from '../base/AppText';
import { GrowingInput } from '../base/GrowingInput';
import { ASKING_SIZE, Input } from '../base/Input';
import { LineInput } from '../base/LineInput';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, radius, space, typography } from '../tokens';
import { FieldLabel } from './FieldLabel';
import { FieldNote } from './FieldNote';
import { IconButton } from './IconButton';

export interface TextFieldProps extends Omit<TextInputProps, 'style' | 'value' | 'onChangeText' | 'editable'> {
  value: string;
  onChangeText: (text: string) => void;
  /**
   * What is typed is part of it, and never gets lost by accident: take all three from `form.field`. Undefined where
   * nothing can: what is typed is stored at once, or is no more than a search.
   */
  form: FormHandle | undefined;
  /** Above the field; a placeholder alone vanishes when one starts to type. */
  label?: string;
  /** Marks the label with a star. */
  required?: boolean;
  /** Behind the label, such as "选填". */
  note?: string;
  /** Below the field, until something is wrong. */
  hint?: string;
  /** What is wrong with the text, in words that help. */
  error?: string;
  /** The same, once the form has told it: see `useMarks`. */
  mark?: string;
  /** The text stands fast, and a lock says so. */
  disabled?: boolean;
  /** A photograph has filled it in, which stays to be seen until it is changed. */
  isRead?: boolean;
  /** Digits that people compare with those on a card. */
  large?: boolean;
  /** One line that may be long, such as opening hours: it takes another one rather than being cut. */
  grows?: boolean;
  icon?: GlyphName;
  /** Before what is typed: "¥". */
  sign?: string;
  /** At the end of the field: a button or a unit. */
  end?: React.ReactNode;
  ref?: React.Ref<TextInputInstance>;
}

/** Where one types. With `multiline` and `maxLength` it counts what was typed. */
export function TextField({
  label,
  required,
  note,
  hint,
  error,
  mark,
  disabled = false,
  isRead = false,
  large,
  grows,
  icon,
  sign,
  end,
  multiline,
  ref,
  onFocus,
  onBlur,
  ...props
}: TextFieldProps) {
  const [focused, setFocused] = useState(false);
  const { isTight } = useScreenSize();
  const input = useRef<TextInputInstance>(null);
  const noteId = useId();
  useImperativeHandle(ref, () => input.current!);
  const { value, maxLength, placeholder, passwordRules, onChangeText } = props;
  useEffect(() => tellPasswordRules(input.current!, passwordRules), [passwordRules]);
  const Typed = multiline ? Input : grows ? GrowingInput : LineInput;
  const clearable = focused && value !== '' && !end && !multiline;
  return (
    <View style={styles.field}>
      {label && <FieldLabel label={label} required={required} note={note} />}
      <View
        style={[
          styles.box,
          multiline && styles.tall,
          isTight && !multiline && styles.wraps,
          (Boolean(end) || clearable) && styles.withEnd,
          disabled && styles.disabled,
          isRead && styles.read,
          focused && styles.focused,
          Boolean(error || mark) && [styles.wrong, !focused && styles.wrongGround],
        ]}
      >
        {icon && !isTight && <Icon name={icon} size={20} color="textSoft" />}
        {sign && (
          <AppText kind="lead" color="textSoft" style={styles.sign}>
            {sign}
          </AppText>
        )}
        <Typed
          ref={input}
          accessibilityLabel={label ?? placeholder}
          accessibilityHint={error || mark}
          {...((error || mark) && { 'aria-invalid': true, 'aria-describedby': noteId })}
          editable={!disabled}
          {...(multiline ? { multiline } : grows ? ENTER_ENDS : { place: isTight && styles.ownLine })}
          style={[
            styles.input,
            !value ? !focused && styles.waiting : large && styles.large,
            multiline && styles.paragraph,
            grows && styles.growing,
            multiline && isRead && styles.besideMark,
          ]}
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
        {disabled && !end && <Icon name="xmima" size={18} color="textFaint" />}
        {isRead && !clearable && !end && (
          <View style={[styles.readMark, multiline && styles.corner]}>
            <Icon name="read" size={18} color="success" strokeWidth={2} />
          </View>
        )}
        {clearable && (
          <View {...keepFocus}>
            <IconButton
              name="clear"
              size={20}
              color="textFaint"
              label="清空"
              // It goes when the cursor leaves the field; whoever has keys deletes by them.
              tabIndex={-1}
              onPress={() => {
                onChangeText('');
                input.current?.focus();
              }}
            />
          </View>
        )}
        {end}
        {multiline && maxLength !== undefined && (
          <AppText kind="caption" color="textFaint" style={styles.count}>
            {value.length}/{maxLength}
          </AppText>
        )}
      </View>
      <FieldNote id={noteId} error={error} mark={mark} hint={hint} />
    </View>
  );
}

/** A field whose words are soon typed again, so that it may stand outside of a form. */
export type BriefFieldProps = Omit<TextFieldProps, 'form'> & Partial<Pick<TextFieldProps, 'form'>>;

/** What stands fast in a form, with a lock that says so. */
export const FixedField = (props: Omit<TextFieldProps, 'form' | 'disabled' | 'onChangeText'>) => (
  <TextField disabled form={undefined} onChangeText={() => {}} {...props} />
);

/** Hidden while typing, until the eye is pressed. */
export function PasswordField(props: Omit<BriefFieldProps, 'end' | 'secureTextEntry'>) {
  const [visible, setVisible] = useState(false);
  return (
    <TextField
      icon={props.label ? undefined : 'lock'}
      form={undefined}
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="current-password"
      textContentType="password"
      secureTextEntry={!visible}
      end={
        <IconButton
          name={visible ? 'eye' : 'eyeOff'}
          size={20}
          color="textSoft"
          label={visible ? '隐藏密码' : '显示密码'}
          onPress={() => setVisible(!visible)}
        />
      }
      {...props}
    />
  );
}

/** Rather than beginning a new line. */
const ENTER_ENDS = { submitBehavior: 'blurAndSubmit', ...enterSends(putKeyboardAway) } as const;

/** Always there, so that nothing moves when it takes a colour. */
const LINE = 2;

const styles = StyleSheet.create({
  // Beside other things, it takes the room that is left.
  field: { flexShrink: 1, gap: space.s },
  box: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l - LINE,
    borderRadius: radius.m,
    borderWidth: LINE,
    borderColor: colors.transparent,
    backgroundColor: colors.background,
  },
  sign: { marginRight: -space.xs },
  /** A button brings its own room with it. */
  withEnd: { paddingRight: space.xs - LINE },
  tall: {
    flexDirection: 'column',
    alignItems: 'stretch',
    gap: 0,
    minHeight: 104,
    paddingVertical: space.m - LINE,
  },
  /** What stands beside the words takes another line when it would leave them no room. */
  wraps: { flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: space.xs },
  ownLine: { minWidth: 84, minHeight: 48 },
  disabled: { backgroundColor: colors.sunken },
  read: { backgroundColor: colors.successSoft },
  corner: { position: 'absolute', top: 0, right: space.l - LINE },
  readMark: { alignSelf: 'flex-end', height: 52 - 2 * LINE, justifyContent: 'center' },
  focused: { borderColor: colors.accent, backgroundColor: colors.card },
  wrong: { borderColor: colors.danger },
  wrongGround: { backgroundColor: colors.dangerSoft },
  input: { fontVariant: ['tabular-nums'] },
  /** What is only asked for stands back, and finds room in half a line. See `ASKING_SIZE`. */
  waiting: { fontSize: ASKING_SIZE },
  large: { fontSize: 20, fontWeight: '600' },
  paragraph: { flex: 1, minHeight: 64, lineHeight: typography.lead.lineHeight, textAlignVertical: 'top' },
  growing: { flex: 1, paddingVertical: space.m, lineHeight: typography.lead.lineHeight },
  besideMark: { paddingRight: space.xxl },
  count: { alignSelf: 'flex-end', fontVariant: ['tabular-nums'] },
});
