import { StyleSheet, View, type TextInstance } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useIsFormSending } from '../../hooks/formContainer';
import { useScreenSize } from '../../hooks/useScreenSize';
import { FormScroll } from '../../platform/view/FormScroll';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Fields } from '../controls/Fields';
import { colors, radius, space } from '../tokens';
import { CloseCross } from './CloseButton';
import { Layer } from './Layer';

interface Props {
  visible: boolean;
  onClose: () => void;
  title?: string;
  titleRef?: React.Ref<TextInstance>;
  /** Its name where no title heads it. */
  label?: string;
  children: React.ReactNode;
  /** Over a form. */
  largeTitle?: boolean;
  /** Stays in reach under what scrolls. */
  footer?: React.ReactNode;
  /** Always takes most of the screen, and leaves the scrolling to what is in it. */
  tall?: boolean;
  /** What is in it reaches from side to side: rows, number keys. */
  flush?: boolean;
  /** Ends with "取消", where choices need no other button. */
  cancel?: boolean;
  /** What is filled in stays when it closes, and goes with the page around. */
  keeps?: boolean;
  onGone?: () => void;
}

/** A small phone gives up the view beside the sheet, so that a password's keys are all in reach. */
const NUMBER_KEYS_HEIGHT = 560;

/** Comes up from the lower edge with choices or a form, which rests while it is sent; a touch beside it puts it away. */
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
  flush,
  cancel,
  keeps,
  onGone,
}: Props) {
  const { bottom } = useSafeAreaInsets();
  const { height } = useScreenSize();
  return (
    <Layer visible={visible} kind="sheet" keeps={keeps} label={label} onClose={onClose} onGone={onGone}>
      <View
        accessibilityViewIsModal
        style={[
          styles.sheet,
          { maxHeight: Math.max(height * 0.85, Math.min(height - 24, NUMBER_KEYS_HEIGHT)) },
          tall && { height: height * 0.8 },
        ]}
      >
        {title && (
          <View style={styles.head}>
            <AppText
              ref={titleRef}
              kind={largeTitle ? 'heading' : 'title'}
              accessibilityRole="header"
              numberOfLines={1}
              style={styles.title}
            >
              {title}
            </AppText>
            <CloseCross />
          </View>
        )}
        {tall ? (
          <OwnFields gap={0} style={styles.whole}>
            {children}
          </OwnFields>
        ) : (
          <FormScroll
            keyboardShouldPersistTaps="handled"
            bounces={false}
            style={styles.scroll}
            contentContainerStyle={!flush && styles.content}
          >
            <OwnFields gap={flush ? 0 : space.m}>{children}</OwnFields>
          </FormScroll>
        )}
        {footer && <View style={styles.footer}>{footer}</View>}
        {cancel && (
          <Touchable accessibilityLabel="取消" feel="background" style={styles.cancel} onPress={onClose}>
            <AppText kind="title">取消</AppText>
          </Touchable>
        )}
        <View style={{ height: bottom }} />
      </View>
    </Layer>
  );
}

const OwnFields = (props: React.ComponentProps<typeof Fields>) => <Fields resting={useIsFormSending()} {...props} />;

const styles = StyleSheet.create({
  sheet: {
    flexShrink: 1,
    overflow: 'hidden',
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    backgroundColor: colors.card,
  },
  head: {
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
    paddingHorizontal: space.l,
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
