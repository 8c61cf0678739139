import { useState } from 'react';

import { apiService } from '../../api/ApiService';
import { readFlag } from '../../api/core/fields';
import { SwitchRow } from '../../components/controls/SwitchRow';
import { useRunUnlessClosed } from '../../components/layers/useRunUnlessClosed';
import { ListRow, Section } from '../../components/lists/ListRow';
import { ErrorCard } from '../../components/page/PageState';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { friendAddOptionOf, type FriendAddOption } from './friendAddOptions';
import { FriendAddOptionSheet } from './FriendAddOptionSheet';

/** Who finds the user by phone number, and who becomes a friend without asking. */
export function PrivacySection() {
  // Shared with the next opening: whoever has turned something off must not read there that it is on.
  const privacy = useScreenData(apiService.getPrivacySettings, {
    sharedKey: 'privacy settings',
    whenEmpty: 'failed',
    whenEmptyAtFirst: { allowPhoneSearch: true },
    whenRefused: { allowPhoneSearch: true },
  });
  const friends = useScreenData(apiService.getFriendAddOption, {
    sharedKey: 'friend add option',
    whenEmpty: 'failed',
    whenEmptyAtFirst: { friendAddOption: 1 },
    whenRefused: { friendAddOption: 1 },
  });
  const [choosing, setChoosing] = useState(false);
  const [chosen, setChosen] = useState<FriendAddOption>();
  const beginClose = useRunUnlessClosed(choosing, () => setChoosing(false));
  const { busy, run } = useOneAtATime();

  const isKnown = friends.data !== undefined;
  const option = friendAddOptionOf(friends.data?.friendAddOption);
  const reload = () => Promise.all([privacy.reload(), friends.reload()]);

  const handleTogglePhoneSearch = async (wanted: boolean, origin: DialogOrigin) => {
    const { success, message, outcomeUnknown } = await apiService.updatePrivacySettings({ allowPhoneSearch: wanted });
    if (success) return privacy.setData(() => ({ allowPhoneSearch: wanted }));
    if (outcomeUnknown) await privacy.reload();
    showAlert(origin, '提示', message || '更新失败，请稍后重试');
  };

  const handleSetFriendAddOption = (wanted: FriendAddOption) =>
    run(async (dialogOrigin) => {
      const { value } = wanted;
      setChosen(wanted);
      const close = beginClose();
      const origin = { ...dialogOrigin, actionName: '加我为好友时' };
      const { success, message, outcomeUnknown } = await apiService.setFriendAddOption(value);
      if (!success) {
        if (outcomeUnknown) await friends.reload();
        return showAlert(origin, '提示', message || '设置失败，请稍后重试');
      }
      friends.setData(() => ({ friendAddOption: value }));
      close();
      showAlert(origin, '提示', '好友验证方式设置成功');
    });

  return (
    <>
      <Section title="隐私设置">
        <SwitchRow
          icon="xshebeizhuangtai"
          label="允许通过手机号添加好友"
          on={privacy.data && readFlag(privacy.data.allowPhoneSearch ?? true)}
          onChange={handleTogglePhoneSearch}
        />
        <ListRow
          icon="userCheck"
          label="添加好友验证方式"
          value={isKnown && option.label}
          disabled={!isKnown}
          onPress={() => setChoosing(true)}
        />
      </Section>
      {(privacy.failure || friends.failure) && (
        <ErrorCard message={privacy.failure ?? friends.failure} onRetry={() => void reload()} />
      )}
      <FriendAddOptionSheet
        visible={choosing}
        chosen={option}
        sending={busy ? chosen : undefined}
        onChoose={(wanted) => void handleSetFriendAddOption(wanted)}
        onClose={() => setChoosing(false)}
      />
    </>
  );
}
