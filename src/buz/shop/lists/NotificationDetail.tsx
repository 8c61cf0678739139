import { useState } from 'react';

import { readRows } from '../../../api/core/fields';
import { UnreadDot } from '../../../components/controls/Badge';
import { HeaderLink } from '../../../components/controls/TextLink';
import type { IconName } from '../../../components/icons/iconShapes';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import type { Color } from '../../../components/tokens';
import { useParams } from '../../../services/navigation/useParams';
import { NewsCard } from '../../common/NewsCard';

const KINDS: Record<string, { icon: IconName; color: Color }> = {
  system: { icon: 'xshebeizhuangtai', color: 'taskBlue' },
  promotion: { icon: 'news', color: 'taskAmber' },
};
const OTHER = { icon: 'bell', color: 'taskViolet' } as const;

/** What the platform tells its merchants. That it was read is known only while the screen is open. */
export function NotificationDetail() {
  const given = useParams('NotificationDetail').notifications;
  const [notices, setNotices] = useState(() => readRows(given));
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
        <NewsCard
          key={id}
          {...(KINDS[type ?? ''] ?? OTHER)}
          fresh={!read && 'accentFaint'}
          title={title}
          mark={!read && <UnreadDot />}
          text={content}
          time={time}
        />
      ))}
    </Screen>
  );
}
