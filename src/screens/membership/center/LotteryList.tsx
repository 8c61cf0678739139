/*
 * Shows a card for each lottery, runs a draw when its button is tapped, and tells the result in a
 * dialog. The runner from the parent blocks further draws under one shared key, while the local
 * uuid only marks the card that was tapped. Each answer, even a failed or unknown one, is followed
 * by a reload.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { MemberActivity } from '../../../api/account/rewards';
import { apiService } from '../../../api/ApiService';
import { prependServerText } from '../../../api/core/ApiResult';
import { readNumber, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Button } from '../../../components/controls/Button';
import { Icon } from '../../../components/icons/Icon';
import { EmptyState } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';
import type { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

interface Props {
  activities: MemberActivity[];
  /** Called after each draw, because a draw changes the user's diamonds and tasks. */
  reload: () => Promise<void>;
  /** Comes from the parent, so that a running draw blocks the next one even if the user changes the tab in between. */
  drawRunner: ReturnType<typeof useOneAtATime>;
}

/**
 * All lotteries share this busy key. Each draw costs diamonds, so the user should see the result before the next one.
 */
const LOTTERY_KEY = 'lottery';

export function LotteryList({ activities, reload, drawRunner: { isBusy, run } }: Props) {
  const navigation = useAppNavigation();
  // Not cleared after a draw, because it counts only while the runner is busy. If the user leaves
  // the tab during a draw and returns, this is undefined again: all buttons are disabled, but none
  // looks busy.
  const [drawnUuid, setDrawn] = useState<string>();

  const handleLottery = (uuid: string, name: string) =>
    run(LOTTERY_KEY, async (origin) => {
      // Adds the lottery's name to the origin for whichever dialog follows.
      const draw = { ...origin, actionName: name };
      setDrawn(uuid);
      const { success, data, message, outcomeUnknown, serverText } = await apiService.memberLottery(uuid);
      // Has to come before the check of `success`. Otherwise, an unknown outcome could be reported
      // as a failed draw, and the user might pay for a second one.
      if (outcomeUnknown) {
        const doubt = '暂未收到抽奖结果，可能已经抽奖并扣除钻石。请先到「钻石明细」查看。';
        showAlert(draw, '提示', prependServerText({ serverText }, doubt), [
          { text: '知道了' },
          { text: '查看钻石明细', onPress: () => navigation.navigate('DiamondLedger') },
        ]);
      } else if (!success || !data) {
        showAlert(draw, '提示', message || '抽奖失败');
      } else {
        // A successful draw may have no prize name. Then the server's message shows, or a fixed
        // text if that is empty, too.
        const prize = readText(data.prize?.name);
        showAlert(draw, '抽奖结果', prize ? `恭喜获得：${prize}` : readText(data.message) || '谢谢参与');
      }
      // Awaited inside `run`, so the buttons stay disabled until the reload has finished. The
      // dialog isn't awaited, so the reload doesn't wait for the user to close it.
      await reload();
    });

  if (activities.length === 0) return <EmptyState drawingWidth={180} title="暂无进行中的抽奖活动" />;
  return activities.map(({ uuid, name, config }) => {
    // A cost of 20 shows as "20 钻石". A cost of 0, or one that can't be read, shows as a free draw.
    const cost = readNumber(config?.cost) ?? 0;
    return (
      <Card key={uuid} style={styles.card}>
        <View style={styles.words}>
          <AppText kind="title">{readText(name)}</AppText>
          <View style={styles.cost}>
            <AppText kind="small" color="textSoft">
              {cost > 0 ? '每次消耗' : '免费抽奖'}
            </AppText>
            {cost > 0 && (
              <>
                <Icon name="xzuanshi" size={16} color="accentText" strokeWidth={2} />
                <AppText kind="small" color="textSoft">
                  {cost} 钻石
                </AppText>
              </>
            )}
          </View>
        </View>
        <Button
          size="medium"
          label="立即抽奖"
          busy={isBusy(LOTTERY_KEY) && drawnUuid === uuid}
          disabled={isBusy(LOTTERY_KEY)}
          onPress={() => void handleLottery(uuid, readText(name))}
        />
      </Card>
    );
  });
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1, gap: space.xs },
  cost: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
