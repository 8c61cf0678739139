/*
 * Lets the merchant edit the shop's settings and apply for a change that takes effect after
 * approval. The stored settings become a draft; together with the last application they give the
 * base from which the form starts. Saving reads the settings again, asks for consent if they can't
 * be read, and submits through sendExactlyOnce. After success, the sent draft is kept with the
 * settings it was to replace, so that a rejected application can be corrected instead of typed
 * again. The name, phone and address have their own application in InfoChange.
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
import { hasPending } from './hasPending';
import { InfoChange } from './InfoChange';
import { areSame, baseOf, draftOf, payloadOf, type Applied } from './settingsDraft';
import { ShopPicture } from './ShopPicture';

/**
 * Serves as the page title and also as the action name and the place to check in the submission,
 * so the messages match what the user sees on the page.
 */
export const TITLE = '店铺设置';

/**
 * One loader for the whole module: loadCurrent prefetches with it, and sendExactlyOnce receives
 * the same one.
 */
const loadServerState = hasPending(apiService.getShopSettingsApplyStatus);

/**
 * With a single tab there is nothing to switch to, so the page always selects 'basic' and ignores
 * onSelect.
 */
const TABS = [{ key: 'basic', label: '基本信息' }] as const;

/**
 * Limits for both pictures. The size limit is 5 * 1024 * 1024 = 5242880 bytes. The maximum width
 * is left to the two objects that spread this one.
 */
const PICTURE = {
  cropping: true,
  compressImageQuality: 0.85,
  compressImageMaxHeight: 400,
  maxSizeBytes: 5 * 1024 * 1024,
};

/**
 * Together with the shared height limit, the avatar fits into 400 by 400.
 */
const AVATAR = {
  ...PICTURE,
  title: '选择店铺头像',
  text: '用于店铺形象展示，提交后将进入审核，审核通过后生效。\n\n请选择图片来源：',
  scope: 'shop-avatar',
  compressImageMaxWidth: 400,
  maxSizeLabel: '店铺头像',
};

/**
 * The cover may be three times as wide as it is high: 1200 by the shared 400.
 */
const COVER = {
  ...PICTURE,
  title: '选择店铺封面',
  text: '用于店铺封面展示，提交后将进入审核，审核通过后生效。\n\n请选择图片来源：',
  scope: 'shop-cover',
  compressImageMaxWidth: 1200,
  maxSizeLabel: '店铺封面',
};

export interface StoredSettings extends ApiResult<Partial<ShopSettings>> {
  /** The platform doesn't tell any: the shop is new, or it keeps them to itself. */
  isRefused?: boolean;
}

interface Props {
  account: MerchantAccount;
  settings: Partial<ShopSettings>;
  /** An application is being reviewed: until then no other one is taken. */
  isWaiting: boolean;
  /** Tells how they are stored by now. */
  read: () => Promise<StoredSettings>;
  readAccount: () => Promise<ApiResult<MerchantAccount>>;
  onApplied: () => void;
  onInfoApplied: () => Promise<void>;
}

export function SettingsForm({ account, settings, isWaiting, read, readAccount, onApplied, onInfoApplied }: Props) {
  // Computed on each render from the props, with the avatar taken from the account.
  const now = draftOf(settings, account.store_avatar);
  const [applied, setApplied] = useState<Applied>();
  // When there is nothing to bring back from the last application, baseOf must return the very
  // object now, because the rejection note below compares the two by identity.
  const base = baseOf(now, applied);
  /** What holds when an application leaves. */
  const over = useRef(now);
  /** People know that this may take the place of settings that nobody has shown them. */
  const isAgreed = useRef(false);
  const { values, change, field, busy, uploads, send } = useRecordForm(
    { kind: 'shop settings', recordId: account.merchant_id },
    base,
    {
      loadCurrent: async () => {
        // Started before read is awaited, so the two loads don't wait for each other. The save
        // callback finds the result in now.seen.
        const seen = prefetch(loadServerState);
        const { data, ...answer } = await read();
        // Updated only if the read brought data, so after a failed read the last known settings
        // remain. A ref fits here because the success callback of the same save must see this
        // value, which state captured at render time wouldn't give it.
        if (data) over.current = draftOf(data, account.store_avatar);
        // Spreading answer carries isRefused to the save callback along with any error details.
        return { ...answer, data: data && baseOf(over.current, applied), seen };
      },
    },
  );
  // During a review, the values are compared with the base, so the application itself doesn't
  // count as a new edit. Otherwise they are compared with the stored settings: if a minimum of 20
  // was rejected and 10 is stored, the 20 brought back counts as a change and can be sent again at
  // once.
  const isChanged = !areSame(values, isWaiting ? base : now);

  const mayReplace = async (origin: DialogOrigin) => {
    const text = '读不到店铺现有的设置。如果以前设置过，保存后会被这里的内容替换。';
    // The operator asks only while the answer is still false. Agreeing holds until the component
    // unmounts; after declining, the next save asks again.
    isAgreed.current ||= await showConfirm(origin, '提示', text, { yes: '继续保存', no: '取消', preferNo: true });
    return isAgreed.current;
  };

  const save = () =>
    send(
      async (filled, showResult, origin, now) => {
        // This now is the result of loadCurrent and hides the draft of the same name outside.
        // Returning false ends the save before anything is submitted.
        if (now?.isRefused && !(await mayReplace(origin))) return false;
        return sendExactlyOnce(
          {
            kind: 'shop settings',
            content: payloadOf(filled),
            called: TITLE,
            whereToCheck: TITLE,
            loadServerState,
            prefetchedServerState: now?.seen,
            // Takes the content from sendExactlyOnce, not from the form, so later edits can't slip
            // into this request.
            send: ({ content }) => apiService.submitShopSettingsApply(content),
            failureMessage: '提交失败',
          },
          showResult,
          origin,
        );
      },
      async ({ message }, draft, origin) => {
        onApplied();
        // Keeps the draft that was sent, not the current values, along with the settings read just
        // before sending.
        setApplied({ draft, over: over.current });
        await showAlertAndWait(origin, '提示', message || '已提交，请等待审核', [{ text: '确定' }]);
      },
    );

  // The own onChangeText stands after the spread because it has to replace the one from field. The
  // text is cleaned first and cut afterwards, so removed characters don't use up the length: with
  // a length of 5, "1234567" ends as "12345".
  const numberField = (name: 'minimum' | 'radius', length: number) => ({
    ...field(name),
    onChangeText: (text: string) => change({ [name]: cleanAmountText(text).slice(0, length) }),
    inputMode: 'decimal' as const,
    keyboardType: 'decimal-pad' as const,
  });
  // Blocks saving and both picture buttons. An upload that is still running would otherwise let a
  // save leave without the new picture.
  const locked = isWaiting || uploads.busy;

  // The save button exists only while there is a change. The two notes exclude each other: the
  // first needs a running review, the second a finished one whose draft was brought back.
  return (
    <Screen
      header={
        <>
          <ScreenHeader
            title={TITLE}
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
            {isWaiting && <Note words="您有待审核的店铺设置申请，请等待审核通过后再修改并提交。" />}
            {!isWaiting && base !== now && <Note words="上次提交的店铺设置未通过审核，可修改后重新提交。" />}
            <Card style={styles.pictures}>
              <ShopPicture
                round
                uri={values.avatar}
                caption="更换头像"
                working={uploads.isBusy('avatar')}
                disabled={locked}
                onPress={() => void uploads.upload('avatar', AVATAR, (avatar) => change({ avatar }))}
              />
              <ShopPicture
                uri={values.cover}
                caption="更换封面"
                empty="添加封面图"
                working={uploads.isBusy('cover')}
                disabled={locked}
                onPress={() => void uploads.upload('cover', COVER, (cover) => change({ cover }))}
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
          <InfoChange account={account} read={readAccount} onApplied={onInfoApplied} />
        </SpacedSections>
      </View>
    </Screen>
  );
}

/**
 * Used for both review states, so that they look alike.
 */
const Note = ({ words }: { words: string }) => (
  <View style={styles.note}>
    <AppText kind="small" color="warning">
      {words}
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
