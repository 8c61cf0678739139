import { use, useState } from 'react';
import {
  StatusBar,
  StyleSheet,
  View,
  type ScrollViewInstance,
  type ScrollViewProps,
  type ViewProps,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import {
  confirmDiscard,
  FormContainerContext,
  useUnsavedFormsTracker,
  type UnsavedKind,
} from '../../hooks/formContainer';
import { useScreenSize } from '../../hooks/useScreenSize';
import { FormScrollView } from '../../platform/view/FormScrollView';
import { KeyboardAvoider } from '../../platform/view/KeyboardAvoider';
import { useConfirmBeforeLeaving } from '../../services/navigation/useConfirmBeforeLeaving';
import { FadeIn } from '../base/FadeIn';
import { FormFields } from '../controls/FormFields';
import { colors, HEADER_HEIGHT, space, type Color } from '../tokens';
import { PageScrollView } from './PageScrollView';
import { ScreenHeader } from './ScreenHeader';

interface Props extends Pick<ScrollViewProps, 'refreshControl' | 'onScroll'> {
  children: React.ReactNode;
  header?: React.ReactNode;
  /** Stays at the bottom while the page scrolls, such as a price and the main button. */
  footer?: React.ReactNode;
  /** Set it to false if the page contains a list that scrolls by itself. */
  scroll?: boolean;
  background?: Color;
  /** For a page with fields, which need more distance than cards. */
  form?: boolean;
  /** Lets the content reach all edges, also behind the status bar, such as a photo at the top. */
  unpadded?: boolean;
  /** For a page whose own header scrolls away: a bar with this title and a back button then replaces it. */
  title?: string;
  /**
   * Locks the fields while the form is being sent. Set it if the page closes after sending: changes made in the
   * meantime would be lost.
   */
  fieldsLocked?: boolean;
  /**
   * Shows the previous step of a page with several steps. Called whenever the user goes back, instead of leaving the
   * page. Undefined on the first step.
   */
  stepBack?: () => void;
  scrollRef?: React.Ref<ScrollViewInstance>;
}

/** The top of a page, if it should reach the edges of the screen, such as a coloured header or product photos. */
export function FullWidthTop({ style, ...props }: ViewProps) {
  const { isVeryNarrow } = useScreenSize();
  return <View style={[styles.top, isVeryNarrow && styles.tightTop, style]} {...props} />;
}

/**
 * Layout of a page: header, content with the usual margins, and footer. If unsaved input would be lost, the user is
 * asked before leaving.
 */
export function Screen({
  children,
  header,
  footer,
  scroll = true,
  background = 'background',
  form,
  unpadded,
  title,
  fieldsLocked,
  stepBack,
  scrollRef,
  refreshControl,
  onScroll,
}: Props) {
  const { bottom } = useSafeAreaInsets();
  const { isVeryNarrow } = useScreenSize();
  const [isHeaderScrolledAway, setHeaderScrolledAway] = useState(false);
  const { container, unsaved } = useUnsavedFormsTracker();
  // A screen may be inside another screen, below the header of that screen. It then needs a divider, too.
  const isInsideContainer = use(FormContainerContext) !== undefined;
  const Scroll = header || (isInsideContainer && !title) ? PageScrollView : FormScrollView;
  return (
    <FormContainerContext value={container}>
      <KeyboardAvoider
        hasBottomInset={!scroll || Boolean(footer)}
        style={[styles.screen, { backgroundColor: colors[background] }]}
      >
        {(unsaved || stepBack) && <LeaveGuard loss={unsaved} forget={container.discard} stepBack={stepBack} />}
        {header}
        {scroll ? (
          <Scroll
            ref={scrollRef}
            refreshControl={refreshControl}
            onScroll={(event) => {
              onScroll?.(event);
              if (title) setHeaderScrolledAway(event.nativeEvent.contentOffset.y > HEADER_HEIGHT);
            }}
            scrollEventThrottle={16}
            keyboardShouldPersistTaps="handled"
            style={styles.fill}
            contentContainerStyle={[
              styles.content,
              form && styles.form,
              isVeryNarrow && styles.tight,
              unpadded && styles.flush,
              { paddingBottom: footer ? space.l : bottom + space.xxl },
            ]}
          >
            {fieldsLocked === undefined ? (
              children
            ) : (
              <FormFields locked={fieldsLocked} gap={space.l}>
                {children}
              </FormFields>
            )}
          </Scroll>
        ) : (
          <View style={styles.fill}>{children}</View>
        )}
        {isHeaderScrolledAway && (
          <FadeIn slideDistance={0} style={[styles.bar, { backgroundColor: colors[background] }]}>
            <StatusBar barStyle="dark-content" />
            <ScreenHeader transparent title={title} />
          </FadeIn>
        )}
        {footer && <View style={[styles.footer, { paddingBottom: Math.max(bottom, space.m) }]}>{footer}</View>}
      </KeyboardAvoider>
    </FormContainerContext>
  );
}

interface LeavingProps {
  loss?: UnsavedKind;
  forget: () => void;
  stepBack?: () => void;
}

function LeaveGuard({ loss, forget, stepBack }: LeavingProps) {
  const mayLeave = async () => {
    if (loss && !(await confirmDiscard(loss))) return false;
    forget();
    return true;
  };
  useConfirmBeforeLeaving(loss !== undefined, mayLeave, stepBack);
  return null;
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  fill: { flex: 1 },
  content: { flexGrow: 1, gap: space.l, paddingTop: space.s, paddingHorizontal: space.l },
  form: { gap: space.xl },
  tight: { paddingHorizontal: space.s },
  top: { marginTop: -space.s, marginHorizontal: -space.l },
  tightTop: { marginHorizontal: -space.s },
  flush: { gap: 0, paddingTop: 0, paddingHorizontal: 0 },
  bar: { position: 'absolute', top: 0, left: 0, right: 0, borderBottomWidth: 1, borderBottomColor: colors.line },
  footer: {
    paddingTop: space.m,
    paddingHorizontal: space.l,
    backgroundColor: colors.card,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.line,
  },
});
