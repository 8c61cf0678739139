import { StyleSheet, View } from 'react-native';

import { Button } from '../../../components/controls/Button';
import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { IMessage } from '../../../services/chat/IMessage';
import { useAuth } from '../../../services/session/AuthContext';
import { NoticeTime } from './NoticeCard';
import { useNoticesAndMarkRead } from './useNoticesAndMarkRead';
import { useRemainingUnreadCount } from './useRemainingUnreadCount';

interface Props {
  /** The chat account that sends the notifications, such as "vaxo_orders". */
  account: string;
  title: string;
  empty: { title: string; hint: string };
  renderNotice: (message: IMessage) => React.ReactElement;
  /** Shown at the right end of the header. */
  settings?: React.ReactNode;
  footer?: React.ReactNode;
}

/** Lists all notifications of one sender, newest first. */
export function NoticesPage(props: Props) {
  const { isLoggedIn, isLoading } = useAuth();
  // The key creates a new list for each sender, so that no old notifications are left.
  if (isLoggedIn) return <Feed key={props.account} {...props} />;
  return (
    <Screen scroll={false} header={<ScreenHeader title={props.title} />}>
      {!isLoading && <SignedOutState title="登录后查看通知" />}
    </Screen>
  );
}

function Feed({ account, title, empty, renderNotice, settings, footer }: Props) {
  const notices = useNoticesAndMarkRead(account);
  const { unread, clear } = useRemainingUnreadCount(notices.dataKey);
  const { busy, run } = useOneAtATime();

  const clearing = unread > 0 && (
    <Button label="清除" kind="quiet" size="medium" busy={busy} style={styles.clear} onPress={() => void run(clear)} />
  );
  const right = (
    <>
      {clearing}
      {settings}
    </>
  );
  return (
    <Screen scroll={false} footer={footer} header={<ScreenHeader title={title} count={unread} right={right} />}>
      <PagedListView
        list={notices}
        keyOf={({ key }) => key}
        gap="none"
        skeleton={<CardsSkeleton />}
        empty={<EmptyState drawing="tea" {...empty} />}
        renderItem={({ item, index }) => (
          <View style={[styles.notice, notices.phase !== 'ready' && !item.customPayload && styles.notPressable]}>
            {minuteOf(item) !== minuteOf(notices.items[index - 1]) && <NoticeTime seconds={item.timestamp} />}
            {renderNotice(item)}
          </View>
        )}
      />
    </Screen>
  );
}

const minuteOf = (message: IMessage | undefined) => message && Math.floor(message.timestamp / 60);

const styles = StyleSheet.create({
  notice: { gap: space.s, paddingBottom: space.s },
  // The list of conversations of the vendor's chat SDK doesn't say which page a notification opens. The history does.
  notPressable: { pointerEvents: 'none' },
  clear: { paddingHorizontal: space.s },
});
