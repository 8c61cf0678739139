import { StyleSheet, View, type TextInstance } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useIsFormSending } from '../../hooks/formContainer';
import { useScreenSize } from '../../hooks/useScreenSize';
import { FormScrollView } from '../../platform/view/FormScrollView';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { FormFields } from '../controls/FormFields';
import { colors, radius, space } from '../tokens';
import { CloseIconButton } from './CloseButtons';
import { ModalLayer } from './ModalLayer';

interface Props {
  visible: boolean;
  onClose: () => void;
  title?: string;
  titleRef?: React.Ref<TextInstance>;
  /** Read by screen readers if there is no title. */
  label?: string;
  children: React.ReactNode;
  /** Uses a larger title, for sheets with a form. */
  largeTitle?: boolean;
  /** Stays visible below the scrolling content. */
  footer?: React.ReactNode;
  /** Always takes 80 % of the screen's height. The content must scroll by itself. */
  tall?: boolean;
  /** Removes the padding, for rows or a keypad as wide as the sheet. */
  unpadded?: boolean;
  /** Adds "取消" (cancel) at the bottom, for a list of actions without other buttons. */
  hasCancelButton?: boolean;
  /**
   * Closes the sheet without asking about unsaved input. Set it for a form that belongs to the page: its input is kept,
   * and the page asks before the user leaves.
   */
  keepsInput?: boolean;
  onClosed?: () => void;
}

/**
 * A sheet may always be this high, even if it covers a small phone almost completely: a password keypad must be visible
 * as a whole.
 */
const KEYPAD_SHEET_HEIGHT = 560;

/**
 * Bottom sheet for choices or a form. A press beside the sheet closes it. The fields are locked while the form is being
 * sent.
 */
export function Sheet({
  visible,
  onClose,
  title,
  titleRef,
  label = title,
  largeTitle,
  children,
  footer,
  tall,
  unpadded,
  hasCancelButton,
  keepsInput,
  onClosed,
}: Props) {
  const { bottom } = useSafeAreaInsets();
  const { height } = useScreenSize();
  return (
    <ModalLayer
      visible={visible}
      kind="sheet"
      keepsInput={keepsInput}
      label={label}
      onClose={onClose}
      onClosed={onClosed}
    >
      <View
        accessibilityViewIsModal
        style={[
          styles.sheet,
          { maxHeight: Math.max(height * 0.85, Math.min(height - 24, KEYPAD_SHEET_HEIGHT)) },
          tall && { height: height * 0.8 },
        ]}
      >
        {title && (
          <View style={styles.header}>
            <AppText
              ref={titleRef}
              kind={largeTitle ? 'heading' : 'title'}
              accessibilityRole="header"
              numberOfLines={1}
              style={styles.title}
            >
              {title}
            </AppText>
            <CloseIconButton />
          </View>
        )}
        {tall ? (
          <SheetFields gap={0} style={styles.whole}>
            {children}
          </SheetFields>
        ) : (
          <FormScrollView
            keyboardShouldPersistTaps="handled"
            bounces={false}
            style={styles.scroll}
            contentContainerStyle={!unpadded && styles.content}
          >
            <SheetFields gap={unpadded ? 0 : space.m}>{children}</SheetFields>
          </FormScrollView>
        )}
        {footer && <View style={styles.footer}>{footer}</View>}
        {hasCancelButton && (
          <Touchable accessibilityLabel="取消" pressEffect="background" style={styles.cancel} onPress={onClose}>
            <AppText kind="title">取消</AppText>
          </Touchable>
        )}
        <View style={{ height: bottom }} />
      </View>
    </ModalLayer>
  );
}

const SheetFields = (props: React.ComponentProps<typeof FormFields>) => (
  <FormFields locked={useIsFormSending()} {...props} />
);

const styles = StyleSheet.create({
  sheet: {
    flexShrink: 1,
    overflow: 'hidden',
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    backgroundColor: colors.card,
  },
  header: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    paddingTop: space.xs,
    paddingLeft: space.xl,
    paddingRight: space.s,
  },
  title: { flex: 1 },
  scroll: { flexShrink: 1 },
  whole: { flex: 1 },
  content: { paddingHorizontal: space.xl, paddingTop: space.xs, paddingBottom: space.xl },
  footer: {
    paddingTop: space.m,
    paddingHorizontal: space.xl,
    paddingBottom: space.l,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  cancel: {
    height: 56 + space.s,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: space.s,
    borderTopColor: colors.background,
  },
});
