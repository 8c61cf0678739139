/*
 * Draws the address form, while `useAddressForm` holds the values, errors and actions behind it.
 * Text fields take their value and handlers from `form.field`, whereas the phone number, the
 * region and the default flag write to the same draft through `change` or `changeRegion`. The
 * region picker and the map or paste actions are further ways to fill that draft. Saving starts
 * from the header button, and `form.busy` locks the fields as long as it is set.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readFlag } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Input } from '../../components/base/Input';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { CheckboxIndicator } from '../../components/controls/Checkbox';
import { FieldMessage } from '../../components/controls/FieldMessage';
import { IconButton } from '../../components/controls/IconButton';
import { InputRow, PickerRow } from '../../components/controls/InputRow';
import { normalizeTypedPhoneNumber } from '../../components/controls/PhoneField';
import { TextLink } from '../../components/controls/TextLink';
import { Section } from '../../components/lists/ListRow';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { RegionPicker } from '../../components/region/RegionPicker';
import { colors, radius, space, typography } from '../../components/tokens';
import { formatAddressLine } from '../../services/addresses/addresses';
import { useParams } from '../../services/navigation/useParams';
import { useAddressForm } from './useAddressForm';

/**
 * Form to add or edit a shipping address. The user can also pick the address on a map, or paste one copied from a chat.
 */
export function AddAddress() {
  // Without an `address` in the parameters, the screen has the title for adding. With one, it has
  // the title for editing.
  const { address } = useParams('AddAddress');
  const form = useAddressForm(address);
  // `change` takes only the fields that differ, such as `{ is_default: 1 }`.
  const { values: draft, change } = form;
  // Only the picker's visibility is kept here. The chosen region itself belongs to the draft, so
  // closing the picker without confirming leaves the address as it was.
  const [choosingRegion, setChoosingRegion] = useState(false);
  // The error is split off because this field is built from a bare `Input` in a box of its own:
  // `FieldMessage` shows the error below the box, and the input gets the remaining props.
  const { formError, ...detail } = form.field('detail_address');
  const isDefault = readFlag(draft.is_default);
  // The row shows a region only once both province and city are set, so a province alone still
  // counts as nothing chosen. A missing district doesn't matter here. The detail is blanked
  // because it has its own field below and would otherwise appear twice.
  const region = draft.province && draft.city ? formatAddressLine({ ...draft, detail_address: '' }) : '';

  // The order of props matters in the phone row: `onChangeText` stands after the spread of
  // `form.field('mobile')` and so replaces the handler from there. It needs the previous number as
  // well as the typed one to normalize the input. The region row has one error for all three
  // parts, which is kept under `province`. The checkbox row writes 0 or 1 rather than a boolean,
  // and its indicator only displays the state, as the press belongs to the whole row.
  return (
    <Screen
      fieldsLocked={form.busy}
      header={
        <ScreenHeader
          title={address ? '编辑地址' : '添加地址'}
          right={<Button label="保存" size="head" busy={form.busy} onPress={form.handleSave} />}
        />
      }
    >
      <SpacedSections>
        <Section title="收货人信息">
          <InputRow
            label="收货人姓名"
            placeholder="请输入收货人姓名"
            maxLength={20}
            autoComplete="name"
            {...form.field('receiver_name')}
          />
          <InputRow
            label="手机号码"
            placeholder="请输入手机号码"
            inputMode="tel"
            autoComplete="tel"
            {...form.field('mobile')}
            onChangeText={(mobile) => change({ mobile: normalizeTypedPhoneNumber(draft.mobile, mobile) })}
          />
        </Section>

        <Section title="收货地址">
          <PickerRow
            label="省市区"
            placeholder="请选择省市区"
            value={region}
            onPress={() => setChoosingRegion(true)}
            {...form.errorProps('province')}
          />
          <View style={styles.detail}>
            <View style={styles.detailHead}>
              <AppText color="textSoft">详细地址</AppText>
              <TextLink icon="xshouhuodizhi" label="选择地图" onPress={form.handleSelectMapLocation} />
            </View>
            <View style={styles.box}>
              <Input
                multiline
                accessibilityLabel="详细地址"
                placeholder="请输入街道、门牌号等详细地址"
                maxLength={100}
                style={styles.input}
                {...detail}
              />
              <IconButton
                name="paste"
                color="textSoft"
                label="粘贴并识别地址"
                onPress={() => void form.handlePasteAndParse()}
              />
            </View>
            <FieldMessage formError={formError} />
          </View>
        </Section>

        <Section>
          <Touchable
            accessibilityRole="checkbox"
            accessibilityLabel="设为默认地址"
            aria-checked={isDefault}
            pressEffect="background"
            style={styles.row}
            onPress={() => change({ is_default: isDefault ? 0 : 1 })}
          >
            <AppText kind="lead" style={styles.grow}>
              设为默认地址
            </AppText>
            <CheckboxIndicator checked={isDefault} />
          </Touchable>
        </Section>
      </SpacedSections>

      <RegionPicker
        visible={choosingRegion}
        initProvince={draft.province}
        initCity={draft.city}
        initDistrict={draft.district}
        onConfirm={(province, city, district) => form.changeRegion({ province, city, district })}
        onClose={() => setChoosingRegion(false)}
      />
    </Screen>
  );
}

/**
 * In `box`, the paste button stays at the top, while `input` stretches to the full height, so that
 * a press on the empty space below the text still lands in the field. `textAlignVertical` is for
 * Android, which would otherwise centre a short text vertically.
 */
const styles = StyleSheet.create({
  row: { minHeight: 60, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.l },
  grow: { flex: 1 },
  detail: { gap: space.s, paddingHorizontal: space.l, paddingBottom: space.l },
  detailHead: { minHeight: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  box: {
    minHeight: 104,
    flexDirection: 'row',
    alignItems: 'flex-start',
    paddingTop: space.xs,
    paddingLeft: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  input: {
    flex: 1,
    alignSelf: 'stretch',
    paddingTop: space.s,
    paddingBottom: space.m,
    lineHeight: typography.lead.lineHeight,
    textAlignVertical: 'top',
  },
});
