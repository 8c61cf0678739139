/*
 * Lists the notifications that the previous page passes as a parameter, without loading anything.
 * They are copied into state, where a link in the header can mark them all as read; that link
 * disappears once no unread one is left.
 */
import { useState } from 'react';

import { readRows } from '../../../api/core/fields';
import { RedDot } from '../../../components/controls/Badge';
import { HeaderLink } from '../../../components/controls/TextLink';
import type { IconName } from '../../../components/icons/iconShapes';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import type { Color } from '../../../components/tokens';
import { useParams } from '../../../services/navigation/useParams';
import { NotificationCard } from '../../common/NotificationCard';

/**
 * Looked up by the `type` of a notification. A type that is absent or not listed here gets
 * `OTHER`.
 */
const KINDS: Record<string, { icon: IconName; color: Color }> = {
  system: { icon: 'xshebeizhuangtai', color: 'taskBlue' },
  promotion: { icon: 'news', color: 'taskAmber' },
};
const OTHER = { icon: 'bell', color: 'taskViolet' } as const;

/** Official notifications for merchants. Which of them were read is forgotten when the page is closed. */
export function NotificationDetail() {
  const given = useParams('NotificationDetail').notifications;
  // The function runs only on the first render, so later changes to the parameter do not reach the
  // list.
  const [notices, setNotices] = useState(() => readRows(given));
  // Makes new objects instead of changing the old ones, which still belong to the page's
  // parameter. Nothing is sent to the server.
  const readAll = () => setNotices((old) => old.map((notice) => ({ ...notice, read: true })));
  return (
    <Screen
      header={
        <ScreenHeader
          title="官方通知"
          right={
            notices.some(({ read }) => !read) && (
              <HeaderLink accessibilityRole="button" label="全部已读" onPress={readAll} />
            )
          }
        />
      }
    >
      {notices.length === 0 && <EmptyState title="暂无通知" />}
      {notices.map(({ id, type, read, title, content, time }) => (
        <NotificationCard
          key={id}
          {...(KINDS[type ?? ''] ?? OTHER)}
          unreadBackground={!read && 'accentFaint'}
          title={title}
          badge={!read && <RedDot />}
          text={content}
          time={time}
        />
      ))}
    </Screen>
  );
}
