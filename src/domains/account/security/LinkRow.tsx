import { useEffect } from 'react';
import { ActivityIndicator } from 'react-native';

import { apiService } from '../../../api/ApiService';
import { ownStep } from '../../../api/core/shownPerson';
import { Row } from '../../../components/lists/Row';
import { colors } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { ask, tell, tellAndWait } from '../../../platform/alerts/ask';
import type { Matter } from '../../../platform/alerts/matter';
import { errorWords } from '../../../platform/errorWords';
import { log } from '../../../platform/log';
import { tellUndone } from '../../../services/settle/tellUndone';
import { askAppleForCredential } from '../../../services/signIn/askAppleForCredential';
import { askWechatForCode, stopWaitingForWechat } from '../../../services/wechat/askWechatForCode';
import { ActionWord } from './ActionWord';
import { changeAccount } from './changeAccount';
import { LINKS, type LinkedApp } from './links';
import type { SecurityStatus } from './useSecurityStatus';

interface Props {
  app: LinkedApp;
  status: SecurityStatus;
  onUnlink: () => void;
}

/** Whether people can sign in through another app. A press links its account, or begins to take the link away. */
export function LinkRow({ app, status, onUnlink }: Props) {
  const { busy, run } = useOneAtATime();
  const { shownBy, question, failed } = LINKS[app];
  const isLinked = status[shownBy] === true;

  useEffect(() => (app === 'wechat' ? stopWaitingForWechat : undefined), [app]);

  const link = () =>
    run(async (from) => {
      const pressed = { ...from, called: question.title };
      if (!(await ask(pressed, question.title, question.message, { yes: '去绑定', no: '取消' }))) return;
      try {
        const link = await ownStep(() => authorise[app](pressed));
        if (!link) return;
        await changeAccount(
          {
            kind: 'link',
            shownBy,
            content: true,
            called: question.title,
            along: link,
            send: ({ along }) => along(),
            failed: '绑定失败',
          },
          async (linked, matter) => {
            if (tellUndone(linked, matter)) return;
            status.update({ [shownBy]: true });
            await tellAndWait(matter, '提示', linked.message || '绑定成功');
          },
          pressed,
        );
      } catch (error) {
        log.warn(`${failed}:`, error);
        tell(pressed, '提示', errorWords(error, failed));
      }
    });

  return (
    <Row
      icon={app === 'wechat' ? 'xweixin' : 'xpingguo'}
      label={app === 'wechat' ? '微信' : 'Apple 账号'}
      note={isLinked ? '已绑定（可用于快捷登录）' : status.isKnown ? '未绑定' : status.failure ? undefined : '\u00a0'}
      value={
        busy ? (
          <ActivityIndicator size={18} color={colors.accent} />
        ) : (
          status.isKnown && <ActionWord word={isLinked ? '解绑' : '绑定'} />
        )
      }
      disabled={busy || !status.isKnown}
      onPress={isLinked ? onUnlink : () => void link()}
    />
  );
}

/** Each asks the other app, and gives what links the account; nothing when people have been told or changed their mind. */
const authorise = {
  async wechat(pressed: Matter) {
    const code = await askWechatForCode(pressed);
    return code && (() => apiService.wechatLinkAccount({ code }));
  },
  async apple(pressed: Matter) {
    const credential = await askAppleForCredential(pressed);
    return credential && (() => apiService.appleLinkAccount(credential));
  },
};
