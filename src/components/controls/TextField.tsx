import { useId, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View, type TextInputInstance, type TextInputProps } from 'react-native';

import type { FormHandle } from '../../hooks/formContainer';
import { useScreenSize } from '../../hooks/useScreenSize';
import { dismissKeyboard, getSubmitOnEnterProps } from '../../platform/view/enterKey';
import { keepFocusProps } from '../../platform/view/keepFocus';
import { AppText } from '../base/AppText';
import { GrowingInput } from '../base/GrowingInput';
import { Input, PLACEHOLDER_FONT_SIZE } from '../base/Input';
import { SingleLineInput } from '../base/SingleLineInput';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { colors, radius, space, typography } from '../tokens';
import { FieldLabel } from './FieldLabel';
import { FieldMessage } from './FieldMessage';
import { IconButton } from './IconButton';

export interface TextFieldProps extends Omit<TextInputProps, 'style' | 'value' | 'onChangeText' | 'editable'> {
  value: string;
  onChangeText: (text: string) => void;
  /**
   * The form that this field belongs to. Its page then asks the user before unsaved text is lost. Take `form` from
   * `form.field`, together with `value` and `onChangeText`. Pass undefined if nothing can get lost, for instance in a
   * search.
   */
  form: FormHandle | undefined;
  /** Shown above the field. A placeholder alone would disappear as soon as the user types. */
  label?: string;
  /** Marks the label with a star. The form itself must check that the field is filled in. */
  required?: boolean;
  /** Small grey text after the label, such as "选填" (optional). */
  note?: string;
  /** Shown below the field, unless there is an error. */
  hint?: string;
  /** Error that is new to the user, so screen readers announce it. */
  error?: string;
  /** Error from `useFieldErrors`. Screen readers don't announce it, because the form has already shown an alert. */
  formError?: string;
  /** Makes the text read-only and shows a lock. */
  disabled?: boolean;
  /** The value was recognised in a photo: the field stays green until the user changes it. */
  isFromPhoto?: boolean;
  /** Uses a larger font, for a number that the user compares with a bank card. */
  large?: boolean;
  /** Wraps a long single-line value, such as opening hours, instead of cutting it off. */
  grows?: boolean;
  icon?: IconName;
  /** Shown before the text, such as "¥". */
  prefix?: string;
  /** Shown at the right end of the field, such as a button or a unit. */
  endContent?: React.ReactNode;
  ref?: React.Ref<TextInputInstance>;
}

/** Text field with label, hint and error. With `multiline` and `maxLength`, it also counts the characters. */
export function TextField({
  label,
  required,
  note,
  hint,
  error,
  formError,
  disabled = false,
  isFromPhoto = false,
  large,
  grows,
  icon,
  prefix,
  endContent,
  multiline,
  ref,
  onFocus,
  onBlur,
  ...props
}: TextFieldProps) {
  const [focused, setFocused] = useState(false);
  const { isVeryNarrow } = useScreenSize();
  const input = useRef<TextInputInstance>(null);
  const noteId = useId();
  useImperativeHandle(ref, () => input.current!);
  const { value, maxLength, placeholder, onChangeText } = props;
  const InputComponent = multiline ? Input : grows ? GrowingInput : SingleLineInput;
  const clearable = focused && value !== '' && !endContent && !multiline;
  return (
    <View style={styles.field}>
      {label && <FieldLabel label={label} required={required} note={note} />}
      <View
        style={[
          styles.box,
          multiline && styles.tall,
          isVeryNarrow && !multiline && styles.wraps,
          (Boolean(endContent) || clearable || (prefix && !value)) && styles.withEnd,
          disabled && styles.disabled,
          isFromPhoto && styles.read,
          focused && styles.focused,
          Boolean(error || formError) && [styles.wrong, !focused && styles.wrongGround],
        ]}
      >
        {icon && !isVeryNarrow && <Icon name={icon} size={20} color="textSoft" />}
        {prefix && (
          <AppText kind="lead" color="textSoft" style={styles.sign}>
            {prefix}
          </AppText>
        )}
        <InputComponent
          ref={input}
          accessibilityLabel={label ?? placeholder}
          accessibilityHint={error || formError}
          {...((error || formError) && { 'aria-invalid': true, 'aria-describedby': noteId })}
          editable={!disabled}
          {...(multiline
            ? { multiline }
            : grows
              ? ENTER_ENDS_EDITING
              : { containerStyle: isVeryNarrow && styles.ownLine })}
          style={[
            styles.input,
            !value ? !focused && styles.waiting : large && styles.large,
            multiline && styles.paragraph,
            grows && styles.growing,
            multiline && isFromPhoto && styles.besideMark,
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
        {disabled && !endContent && <Icon name="xmima" size={18} color="textFaint" />}
        {isFromPhoto && !clearable && !endContent && (
          <View style={[styles.readMark, multiline && styles.corner]}>
            <Icon name="read" size={18} color="success" strokeWidth={2} />
          </View>
        )}
        {clearable && (
          <View {...keepFocusProps}>
            <IconButton
              name="clear"
              size={20}
              color="textFaint"
              label="清空"
              // The Tab key skips this button: it disappears when the text field loses the focus, and keyboard users
              // can delete the text anyway.
              tabIndex={-1}
              onPress={() => {
                onChangeText('');
                input.current?.focus();
              }}
            />
          </View>
        )}
        {endContent}
        {multiline && maxLength !== undefined && (
          <AppText kind="caption" color="textFaint" style={styles.count}>
            {value.length}/{maxLength}
          </AppText>
        )}
      </View>
      <FieldMessage id={noteId} error={error} formError={formError} hint={hint} />
    </View>
  );
}

/** For fields that may be used without a form, because the user can quickly type the text again. */
export type StandaloneFieldProps = Omit<TextFieldProps, 'form'> & Partial<Pick<TextFieldProps, 'form'>>;

/** Shows a value that can't be changed, with a lock. */
export const ReadOnlyField = (props: Omit<TextFieldProps, 'form' | 'disabled' | 'onChangeText'>) => (
  <TextField disabled form={undefined} onChangeText={() => {}} {...props} />
);

/** Hides the password until the user presses the eye. */
export function PasswordField(props: Omit<StandaloneFieldProps, 'endContent' | 'secureTextEntry'>) {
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
      endContent={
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

/** The Enter key closes the keyboard instead of adding a new line. */
const ENTER_ENDS_EDITING = { submitBehavior: 'blurAndSubmit', ...getSubmitOnEnterProps(dismissKeyboard) } as const;

/** The border is always drawn, so that the layout doesn't shift when it gets a colour. */
const BORDER_WIDTH = 2;

const styles = StyleSheet.create({
  // Lets the field shrink if there are other elements in the same row.
  field: { flexShrink: 1, gap: space.s },
  box: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l - BORDER_WIDTH,
    borderRadius: radius.m,
    borderWidth: BORDER_WIDTH,
    borderColor: colors.transparent,
    backgroundColor: colors.background,
  },
  sign: { marginRight: -space.xs },
  /**
   * Less padding on the right: a button at this end has its own padding, and a placeholder after a prefix needs the room.
   */
  withEnd: { paddingRight: space.xs - BORDER_WIDTH },
  tall: {
    flexDirection: 'column',
    alignItems: 'stretch',
    gap: 0,
    minHeight: 104,
    paddingVertical: space.m - BORDER_WIDTH,
  },
  /** On a very narrow screen, icons and buttons wrap to a second line instead of squeezing the text. */
  wraps: { flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: space.xs },
  ownLine: { minWidth: 84, minHeight: 48 },
  disabled: { backgroundColor: colors.sunken },
  read: { backgroundColor: colors.successSoft },
  corner: { position: 'absolute', top: 0, right: space.l - BORDER_WIDTH },
  readMark: { alignSelf: 'flex-end', height: 52 - 2 * BORDER_WIDTH, justifyContent: 'center' },
  focused: { borderColor: colors.accent, backgroundColor: colors.card },
  wrong: { borderColor: colors.danger },
  wrongGround: { backgroundColor: colors.dangerSoft },
  input: { fontVariant: ['tabular-nums'] },
  /** Smaller font for the placeholder, which often has little room. See `PLACEHOLDER_FONT_SIZE`. */
  waiting: { fontSize: PLACEHOLDER_FONT_SIZE },
  large: { fontSize: 20, fontWeight: '600' },
  paragraph: { flex: 1, minHeight: 64, lineHeight: typography.lead.lineHeight, textAlignVertical: 'top' },
  growing: { flex: 1, paddingVertical: space.m, lineHeight: typography.lead.lineHeight },
  besideMark: { paddingRight: space.xxl },
  count: { alignSelf: 'flex-end', fontVariant: ['tabular-nums'] },
});
