import { useEffect, useState } from 'react';

import { apiService } from '../../api/ApiService';
import { SwitchRow } from '../../components/controls/SwitchRow';
import { Row, Section } from '../../components/lists/Row';
import { showAlert } from '../../platform/alert';
import { friendAddOptionOf, type FriendAddOption } from './friendAddOptions';
import { FriendAddOptionSheet } from './FriendAddOptionSheet';

/** Who finds the user by phone number, and who becomes a friend without asking. */
export function PrivacySection() {
  const [allowPhoneSearch, setAllowPhoneSearch] = useState(true);
  const [friendAddOption, setFriendAddOption] = useState<FriendAddOption>(friendAddOptionOf(undefined));
  const [choosing, setChoosing] = useState(false);

  useEffect(() => {
    void loadPrivacySettings().then(setAllowPhoneSearch);
    void loadFriendAddOption().then(setFriendAddOption);
  }, []);

  const handleTogglePhoneSearch = async (wanted: boolean) => {
    const { success, message } = await apiService.updatePrivacySettings({ allowPhoneSearch: wanted });
    if (success) setAllowPhoneSearch(wanted);
    else showAlert('提示', message || '更新失败，请稍后重试');
  };

  const handleSetFriendAddOption = async (option: FriendAddOption) => {
    const { success, message } = await apiService.setFriendAddOption(option.value);
    if (!success) return showAlert('提示', message || '设置失败，请稍后重试');
    setFriendAddOption(option);
    setChoosing(false);
    showAlert('提示', '好友验证方式设置成功');
  };

  return (
    <>
      <Section title="隐私设置">
        <SwitchRow
          icon="phone"
          label="允许通过手机号添加好友"
          on={allowPhoneSearch}
          onChange={handleTogglePhoneSearch}
        />
        <Row icon="xwo" label="添加好友验证方式" value={friendAddOption.label} onPress={() => setChoosing(true)} />
      </Section>
      <FriendAddOptionSheet
        visible={choosing}
        chosen={friendAddOption}
        onChoose={handleSetFriendAddOption}
        onClose={() => setChoosing(false)}
      />
    </>
  );
}

async function loadPrivacySettings(): Promise<boolean> {
  const { data } = await apiService.getPrivacySettings();
  return data?.allowPhoneSearch ?? true;
}

async function loadFriendAddOption(): Promise<FriendAddOption> {
  const { data } = await apiService.getFriendAddOption();
  return friendAddOptionOf(data?.friendAddOption);
}
