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

import { confirmDiscard, FormContainerContext, useFormContainer, type UnsavedKind } from '../../hooks/formContainer';
import { useScreenSize } from '../../hooks/useScreenSize';
import { AboveKeyboard } from '../../platform/view/AboveKeyboard';
import { useAskBeforeUnload } from '../../platform/view/askBeforeUnload';
import { FormScroll } from '../../platform/view/FormScroll';
import { useAskBeforeLeaving } from '../../services/navigation/useAskBeforeLeaving';
import { Appear } from '../base/Appear';
import { Fields } from '../controls/Fields';
import { colors, HEADER_HEIGHT, space, type Color } from '../tokens';
import { PageScroll } from './PageScroll';
import { ScreenHeader } from './ScreenHeader';

interface Props extends Pick<ScrollViewProps, 'refreshControl' | 'onScroll'> {
  children: React.ReactNode;
  header?: React.ReactNode;
  /** Stays at the lower edge while the page scrolls: the next step and what it costs. */
  footer?: React.ReactNode;
  /** Off for a page whose list scrolls by itself. */
  scroll?: boolean;
  ground?: Color;
  /** What is on it are fields, which stand farther apart than cards. */
  form?: boolean;
  /** What is on it reaches from edge to edge, also under the status bar: a photo, parts of a page with their own grounds. */
  flush?: boolean;
  /** Of a page whose head scrolls away with the way back: a bar with both then takes its place. */
  title?: string;
  /**
   * Of a form whose page closes once it is sent: until then its fields rest, since whatever is typed now would be lost.
   */
  resting?: boolean;
  /** What the arrow does on a page that has steps of its own: all ways back do the same then. None at its first. */
  stepBack?: () => void;
  /** To scroll it. */
  page?: React.Ref<ScrollViewInstance>;
}

/** What a page begins with when it reaches up to the edges: a coloured head, the pictures of something. */
export function PageTop({ style, ...props }: ViewProps) {
  const { isTight } = useScreenSize();
  return <View style={[styles.top, isTight && styles.tightTop, style]} {...props} />;
}

/**
 * The frame of a page: header, content with the usual margins, and what stays at the lower edge. Whichever way people
 * leave it, they are asked before they lose what they have filled in.
 */
export function Screen({
  children,
  header,
  footer,
  scroll = true,
  ground = 'background',
  form,
  flush,
  title,
  resting,
  stepBack,
  page,
  refreshControl,
  onScroll,
}: Props) {
  const { bottom } = useSafeAreaInsets();
  const { isTight } = useScreenSize();
  const [isHeadGone, setHeadGone] = useState(false);
  const { frame, loss } = useFormContainer();
  // One within another lies below its header.
  const isWithin = use(FormContainerContext) !== undefined;
  const Scroll = header || (isWithin && !title) ? PageScroll : FormScroll;
  return (
    <FormContainerContext value={frame}>
      <AboveKeyboard
        clearsBar={!scroll || Boolean(footer)}
        style={[styles.screen, { backgroundColor: colors[ground] }]}
      >
        {(loss || stepBack) && <Leaving loss={loss} forget={frame.forget} stepBack={stepBack} />}
        {header}
        {scroll ? (
          <Scroll
            ref={page}
            refreshControl={refreshControl}
            onScroll={(event) => {
              onScroll?.(event);
              if (title) setHeadGone(event.nativeEvent.contentOffset.y > HEADER_HEIGHT);
            }}
            scrollEventThrottle={16}
            keyboardShouldPersistTaps="handled"
            style={styles.fill}
            contentContainerStyle={[
              styles.content,
              form && styles.form,
              isTight && styles.tight,
              flush && styles.flush,
              { paddingBottom: footer ? space.l : bottom + space.xxl },
            ]}
          >
            {resting === undefined ? (
              children
            ) : (
              <Fields resting={resting} gap={space.l}>
                {children}
              </Fields>
            )}
          </Scroll>
        ) : (
          <View style={styles.fill}>{children}</View>
        )}
        {isHeadGone && (
          <Appear rise={0} style={[styles.bar, { backgroundColor: colors[ground] }]}>
            <StatusBar barStyle="dark-content" />
            <ScreenHeader clear title={title} />
          </Appear>
        )}
        {footer && <View style={[styles.footer, { paddingBottom: Math.max(bottom, space.m) }]}>{footer}</View>}
      </AboveKeyboard>
    </FormContainerContext>
  );
}

interface LeavingProps {
  loss?: UnsavedKind;
  forget: () => void;
  stepBack?: () => void;
}

function Leaving({ loss, forget, stepBack }: LeavingProps) {
  const mayLeave = async () => {
    if (loss && !(await confirmDiscard(loss))) return false;
    forget();
    return true;
  };
  useAskBeforeLeaving(loss !== undefined, mayLeave, stepBack);
  useAskBeforeUnload(loss !== undefined);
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
