/*
 * Edits the shop settings as a draft and submits them as an application that staff must approve.
 * Props bring the stored settings and the review state; useRecordForm holds the values and runs
 * the save. A save passes through loadCurrent, then the check for unreadable settings, then
 * sendExactlyOnce, and ends with the success callback. Two refs carry facts between these steps
 * without a render: the settings last read from the server and the user's consent to replace
 * unknown ones. Registered shop information is changed separately in InfoChangeSection.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { MerchantAccount } from '../../../api/account/merchant';
import type { ShopSettings } from '../../../api/account/shopSettings';
import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Button } from '../../../components/controls/Button';
import { SwitchRow } from '../../../components/controls/SwitchRow';
import { Tabs } from '../../../components/controls/Tabs';
import { TextField } from '../../../components/controls/TextField';
import { Section } from '../../../components/lists/ListRow';
import { SpacedSections } from '../../../components/lists/SpacedSections';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, radius, space } from '../../../components/tokens';
import { useRecordForm } from '../../../hooks/useRecordForm';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlertAndWait, showConfirm } from '../../../platform/alerts/dialogs';
import { prefetch } from '../../../services/exactlyOnce/prefetch';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { cleanAmountText } from '../../../services/formats/money';
import { createPendingStateLoader } from './createPendingStateLoader';
import { InfoChangeSection } from './InfoChangeSection';
import {
  areSettingsEqual,
  getInitialValues,
  toSettingsDraft,
  toSettingsPayload,
  type LastApplication,
} from './settingsDraft';
import { ShopPictureField } from './ShopPictureField';

/**
 * Also names the action and the place to check when a submission is sent, so changing it changes
 * those texts too.
 */
export const SHOP_SETTINGS_TITLE = '店铺设置';

/**
 * Shared by the prefetch before a save and by sendExactlyOnce, which can load the state itself
 * when no prefetched one is given.
 */
const loadServerState = createPendingStateLoader(apiService.getShopSettingsApplyStatus);

/**
 * The array has one entry, which is why selectedKey is fixed and onSelect is empty.
 */
const TABS = [{ key: 'basic', label: '基本信息' }] as const;

/**
 * Common to avatar and cover, so a change here affects both. Files may have up to 5 * 1024 * 1024
 * = 5242880 bytes.
 */
const PICTURE_OPTIONS = {
  cropping: true,
  compressImageQuality: 0.85,
  compressImageMaxHeight: 400,
  maxSizeBytes: 5 * 1024 * 1024,
};

/**
 * Adds a width limit equal to the shared height limit, which suits the round avatar.
 */
const AVATAR_OPTIONS = {
  ...PICTURE_OPTIONS,
  title: '选择店铺头像',
  text: '用于店铺形象展示，提交后将进入审核，审核通过后生效。\n\n请选择图片来源：',
  scope: 'shop-avatar',
  compressImageMaxWidth: 400,
  maxSizeLabel: '店铺头像',
};

/**
 * Allows 1200 in width against the shared 400 in height, since the cover is a wide picture.
 */
const COVER_OPTIONS = {
  ...PICTURE_OPTIONS,
  title: '选择店铺封面',
  text: '用于店铺封面展示，提交后将进入审核，审核通过后生效。\n\n请选择图片来源：',
  scope: 'shop-cover',
  compressImageMaxWidth: 1200,
  maxSizeLabel: '店铺封面',
};

export interface StoredSettings extends ApiResult<Partial<ShopSettings>> {
  /**
   * Whether the server has sent an error instead of settings: either the shop is new, or the server doesn't show its
   * settings.
   */
  isRefused?: boolean;
}

interface Props {
  account: MerchantAccount;
  settings: Partial<ShopSettings>;
  /** Whether an application is under review. Until the review ends, the server accepts no other application. */
  isUnderReview: boolean;
  /** Loads the current settings again, right before a change is sent. */
  loadStored: () => Promise<StoredSettings>;
  /**
   * Passed through to InfoChangeSection; saving the settings doesn't use it.
   */
  loadAccount: () => Promise<ApiResult<MerchantAccount>>;
  onApplied: () => void;
  onInfoApplied: () => Promise<void>;
}

export function SettingsFormScreen({
  account,
  settings,
  isUnderReview,
  loadStored,
  loadAccount,
  onApplied,
  onInfoApplied,
}: Props) {
  // Holds what the server has stored as of the last props, not what was applied for.
  const now = toSettingsDraft(settings, account.store_avatar);
  // Set after a successful submission. It lives in this component only, so after a remount no
  // earlier draft is available from here.
  const [lastApplication, setLastApplication] = useState<LastApplication>();
  // Has to be the same object as now when no earlier draft applies. The note about a rejected
  // application relies on that identity check, and a mere copy would make it appear.
  const initialValues = getInitialValues(now, lastApplication);
  /** The settings on the server right before an application is sent. It replaces them only once it is approved. */
  const storedNow = useRef(now);
  /** Whether the user has agreed to replace settings that couldn't be loaded. */
  const hasConfirmedReplacement = useRef(false);
  const { values, change, field, busy, uploads, send } = useRecordForm(
    { kind: 'shop settings', recordId: account.merchant_id },
    initialValues,
    {
      loadCurrent: async () => {
        // Comes before the await so that both loads overlap. The result isn't awaited here but
        // handed on as serverState.
        const serverState = prefetch(loadServerState);
        const { data, ...response } = await loadStored();
        // A response without data leaves the previous settings in place. The ref is written during
        // the save and read in its success callback, where a state variable would still have the
        // value of the render that started the save.
        if (data) storedNow.current = toSettingsDraft(data, account.store_avatar);
        // The current values are built in the same way as the initial ones, so the form compares
        // like with like. The spread also delivers isRefused to the save callback.
        return { ...response, data: data && getInitialValues(storedNow.current, lastApplication), serverState };
      },
    },
  );
  // Under review, the reference is the draft that was applied for; otherwise it is what the server
  // stores. Suppose a delivery radius of 3 is stored and 5 was applied for: during the review 5 is
  // no change, and after a rejection it is one, so the save button appears without further typing.
  const isChanged = !areSettingsEqual(values, isUnderReview ? initialValues : now);

  const confirmReplacement = async (origin: DialogOrigin) => {
    const text = '读不到店铺现有的设置。如果以前设置过，保存后会被这里的内容替换。';
    // Once true, the right side no longer runs, so the question isn't repeated for later saves in
    // this component. A refusal stays false and leads to the same question next time.
    hasConfirmedReplacement.current ||= await showConfirm(origin, '提示', text, {
      yes: '继续保存',
      no: '取消',
      preferNo: true,
    });
    return hasConfirmedReplacement.current;
  };

  const save = () =>
    send(
      async (filled, showResult, origin, now) => {
        // Here now means the freshly loaded state, not the draft from the component's scope. The
        // question comes before sendExactlyOnce, so cancelling leaves nothing submitted.
        if (now?.isRefused && !(await confirmReplacement(origin))) return false;
        return sendExactlyOnce(
          {
            kind: 'shop settings',
            content: toSettingsPayload(filled),
            actionName: SHOP_SETTINGS_TITLE,
            whereToCheck: SHOP_SETTINGS_TITLE,
            loadServerState,
            prefetchedServerState: now?.serverState,
            // The payload comes in as an argument, which keeps the request independent of edits
            // made after the save began.
            send: ({ content }) => apiService.submitShopSettingsApply(content),
            failureMessage: '提交失败',
          },
          showResult,
          origin,
        );
      },
      async ({ message }, draft, origin) => {
        // The parent is told and the application is recorded before the alert, because the alert
        // waits until the user closes it.
        onApplied();
        // Pairs the sent draft with the settings it would replace. getInitialValues receives both
        // along with the settings loaded later.
        setLastApplication({ draft, replacedSettings: storedNow.current });
        await showAlertAndWait(origin, '提示', message || '已提交，请等待审核', [{ text: '确定' }]);
      },
    );

  // Builds the props for the two numeric fields. Its onChangeText must follow the spread to take
  // effect. Cutting happens after cleaning, so only characters that are kept count: a limit of 10
  // for the minimum turns "123456789012" into "1234567890".
  const numberField = (name: 'minimum' | 'radius', length: number) => ({
    ...field(name),
    onChangeText: (text: string) => change({ [name]: cleanAmountText(text).slice(0, length) }),
    inputMode: 'decimal' as const,
    keyboardType: 'decimal-pad' as const,
  });
  // Disables saving and the picture fields during a review or an upload. The text fields don't
  // receive it.
  const locked = isUnderReview || uploads.busy;

  // Picking a picture changes only the draft, and it reaches the application with the next save.
  // At most one of the two review notes is shown, as they test isUnderReview in opposite ways.
  return (
    <Screen
      header={
        <>
          <ScreenHeader
            title={SHOP_SETTINGS_TITLE}
            right={
              isChanged && <Button size="head" label="保存" busy={busy} disabled={locked} onPress={() => void save()} />
            }
          />
          <Tabs fullWidth tabs={TABS} selectedKey="basic" onSelect={() => {}} />
        </>
      }
    >
      <View style={styles.belowTabs}>
        <SpacedSections>
          <Section hasNoCard title="店铺形象">
            {isUnderReview && <ReviewNote text="您有待审核的店铺设置申请，请等待审核通过后再修改并提交。" />}
            {!isUnderReview && initialValues !== now && (
              <ReviewNote text="上次提交的店铺设置未通过审核，可修改后重新提交。" />
            )}
            <Card style={styles.pictures}>
              <ShopPictureField
                isRound
                uri={values.avatar}
                caption="更换头像"
                isUploading={uploads.isBusy('avatar')}
                disabled={locked}
                onPress={() => void uploads.upload('avatar', AVATAR_OPTIONS, (avatar) => change({ avatar }))}
              />
              <ShopPictureField
                uri={values.cover}
                caption="更换封面"
                emptyText="添加封面图"
                isUploading={uploads.isBusy('cover')}
                disabled={locked}
                onPress={() => void uploads.upload('cover', COVER_OPTIONS, (cover) => change({ cover }))}
              />
            </Card>
          </Section>
          <Section hasNoCard title="店铺基本信息">
            <Card unpadded style={styles.form}>
              <View style={styles.fields}>
                <TextField grows label="营业时间" placeholder="例如：周一至周日 9:00-22:00" {...field('hours')} />
                <TextField
                  multiline
                  label="店铺简介"
                  numberOfLines={4}
                  placeholder="请输入店铺简介"
                  {...field('description')}
                />
                <TextField
                  multiline
                  label="店铺公告"
                  numberOfLines={3}
                  placeholder="请输入店铺公告"
                  {...field('announcement')}
                />
              </View>
              <SwitchRow
                label="支持到店自取"
                note="开启后顾客可选择到店自取订单"
                on={values.pickup}
                onChange={async (pickup) => change({ pickup })}
              />
              <View style={styles.fields}>
                <TextField
                  label="配送公里数"
                  placeholder="例如：3 表示 3 公里内配送，0 表示不配送"
                  {...numberField('radius', 5)}
                />
                <TextField
                  label="外送起送价（元）"
                  note="支持到店自取 则无起送价"
                  placeholder="例如：0 表示无起送门槛"
                  {...numberField('minimum', 10)}
                />
              </View>
            </Card>
          </Section>
          <InfoChangeSection account={account} loadAccount={loadAccount} onApplied={onInfoApplied} />
        </SpacedSections>
      </View>
    </Screen>
  );
}

/**
 * Gives the pending and the rejected state the same look.
 */
const ReviewNote = ({ text }: { text: string }) => (
  <View style={styles.note}>
    <AppText kind="small" color="warning">
      {text}
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  belowTabs: { paddingTop: space.s },
  pictures: { gap: space.l },
  form: { overflow: 'hidden', paddingVertical: space.l, gap: space.m },
  fields: { gap: space.xl, paddingHorizontal: space.l },
  note: { padding: space.m, borderRadius: radius.m, backgroundColor: colors.warningSoft },
});
