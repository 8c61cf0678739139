/*
 * Loads two settings separately, the phone search switch and the friend request option, and shows
 * them as two rows of one section. Both kinds of change go to the server first and reach the
 * loaded data only after success, so the rows don't show a value that the server has refused. If
 * the server's answer leaves the outcome unknown, the setting is loaded again before the message
 * appears. The option is chosen in a sheet, which stays open after a failed save.
 */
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
import { findFriendAddOption, type FriendAddOption } from './friendAddOptions';
import { FriendAddOptionSheet } from './FriendAddOptionSheet';

/** Settings for who can find the user by phone number, and who needs the user's consent to become a friend. */
export function PrivacySection() {
  // With a shared key, the settings stay in memory when this screen is closed. Otherwise the next opening could still
  // show the old value after a change.
  const privacy = useScreenData(apiService.getPrivacySettings, {
    sharedKey: 'privacy settings',
    whenEmpty: 'failed',
    whenEmptyAtFirst: { allowPhoneSearch: true },
    whenRefused: { allowPhoneSearch: true },
  });
  // Both fallbacks use 1, the number of the option that requires the user's approval, and not 0,
  // which would let anyone become a friend.
  const friendAddSetting = useScreenData(apiService.getFriendAddOption, {
    sharedKey: 'friend add option',
    whenEmpty: 'failed',
    whenEmptyAtFirst: { friendAddOption: 1 },
    whenRefused: { friendAddOption: 1 },
  });
  const [isSheetOpen, setSheetOpen] = useState(false);
  // Not cleared after saving. The sheet receives it only while `busy` is true, so an old choice
  // doesn't appear as being saved.
  const [savingOption, setSavingOption] = useState<FriendAddOption>();
  const beginClose = useRunUnlessClosed(isSheetOpen, () => setSheetOpen(false));
  const { busy, run } = useOneAtATime();

  // `findFriendAddOption` returns the approval option even for undefined. Without this check, the
  // row would show that option as the user's setting before anything has loaded.
  const isOptionLoaded = friendAddSetting.data !== undefined;
  const option = findFriendAddOption(friendAddSetting.data?.friendAddOption);
  // The error card stands for both requests, so a retry loads both, even if just one has failed.
  const reload = () => Promise.all([privacy.reload(), friendAddSetting.reload()]);

  const handleTogglePhoneSearch = async (wanted: boolean, origin: DialogOrigin) => {
    const { success, message, outcomeUnknown } = await apiService.updatePrivacySettings({ allowPhoneSearch: wanted });
    if (success) return privacy.setData(() => ({ allowPhoneSearch: wanted }));
    // The change may have reached the server. Loading first means that the switch can show the
    // server's value by the time the alert opens.
    if (outcomeUnknown) await privacy.reload();
    showAlert(origin, '提示', message || '更新失败，请稍后重试');
  };

  const handleSetFriendAddOption = (wanted: FriendAddOption) =>
    run(async (dialogOrigin) => {
      const { value } = wanted;
      setSavingOption(wanted);
      // Called before the request, while the sheet that belongs to this choice is still open. The
      // returned function runs only after success.
      const close = beginClose();
      const origin = { ...dialogOrigin, actionName: '加我为好友时' };
      const { success, message, outcomeUnknown } = await apiService.setFriendAddOption(value);
      if (!success) {
        if (outcomeUnknown) await friendAddSetting.reload();
        return showAlert(origin, '提示', message || '设置失败，请稍后重试');
      }
      // Update the row before closing the sheet, so that the new label is already there when the
      // sheet goes away.
      friendAddSetting.setData(() => ({ friendAddOption: value }));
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
          value={isOptionLoaded && option.label}
          disabled={!isOptionLoaded}
          onPress={() => setSheetOpen(true)}
        />
      </Section>
      {(privacy.failure || friendAddSetting.failure) && (
        <ErrorCard message={privacy.failure ?? friendAddSetting.failure} onRetry={() => void reload()} />
      )}
      <FriendAddOptionSheet
        visible={isSheetOpen}
        selectedOption={option}
        savingOption={busy ? savingOption : undefined}
        onSelect={(wanted) => void handleSetFriendAddOption(wanted)}
        onClose={() => setSheetOpen(false)}
      />
    </>
  );
}
