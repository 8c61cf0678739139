import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../../components/base/AppText';
import { Chip } from '../../../../components/controls/Chip';
import { FieldLabel } from '../../../../components/controls/FieldLabel';
import { FieldNote } from '../../../../components/controls/FieldNote';
import { PickBox } from '../../../../components/controls/PickField';
import { DaySheet } from '../../../../components/layers/DayField';
import { space } from '../../../../components/tokens';
import { useScreenSize } from '../../../../hooks/useScreenSize';
import { isDay, toDay, type Day } from '../../../../services/formats/calendar';
import { FOREVER } from './days';

/** Both applications name the days of their documents so. */
interface Days {
  businessLicenseValidFrom: string;
  businessLicenseValidTo: string;
  legalIdValidFrom: string;
  legalIdValidTo: string;
}

interface Props {
  form: {
    values: Days;
    change: (changes: Partial<Days>) => void;
    isRead: (name: keyof Days) => boolean;
  };
}

/** When the business licence was given, and until when it is valid. */
export const LicenceDays = ({ form }: Props) => (
  <>
    <View style={styles.field}>
      <FieldLabel required label="营业执照注册日期" />
      <FirstDay form={form} name="businessLicenseValidFrom" label="营业执照注册日期" placeholder="请选择注册日期" />
    </View>
    <View style={styles.field}>
      <FieldLabel required label="营业执照到期日期" />
      <View style={styles.row}>
        <LastDay
          form={form}
          name="businessLicenseValidTo"
          first={form.values.businessLicenseValidFrom}
          label="营业执照到期日期"
          placeholder="请选择到期日期"
        />
        <Forever form={form} name="businessLicenseValidTo" />
      </View>
      <FieldNote hint="无到期日或长期有效的请选择「长期」" />
    </View>
  </>
);

/** From when until when the legal representative's ID card is valid. */
export function IdCardDays({ form, label = '证件有效期' }: Props & { label?: string }) {
  const { width } = useScreenSize();
  const forever = <Forever form={form} name="legalIdValidTo" />;
  const hasRoom = width >= ROOM_FOR_THREE;
  return (
    <View style={styles.field}>
      <FieldLabel required label={label} end={!hasRoom && forever} />
      <View style={styles.row}>
        <FirstDay narrow form={form} name="legalIdValidFrom" label="证件开始日期" placeholder="开始日期" />
        <AppText color="textSoft">至</AppText>
        <LastDay
          narrow
          form={form}
          name="legalIdValidTo"
          first={form.values.legalIdValidFrom}
          label="证件结束日期"
          placeholder="结束日期"
        />
        {hasRoom && forever}
      </View>
      <FieldNote hint="请填写起止日期（上传反面可自动识别）；身份证长期有效的请点「长期」" />
    </View>
  );
}

/** Two days and a chip in one line. */
const ROOM_FOR_THREE = 360;

interface DayProps extends Props {
  name: keyof Days;
  label: string;
  placeholder: string;
  narrow?: boolean;
  earliest?: Day;
  latest?: Day;
  opensAt?: Day;
}

const FirstDay = (props: DayProps) => <DayBox latest={toDay()} {...props} />;

const LastDay = ({ first, ...props }: DayProps & { first: string }) => {
  const earliest = isDay(first) ? first : undefined;
  return <DayBox earliest={earliest} opensAt={earliest} {...props} />;
};

function DayBox({ form, name, label, placeholder, narrow, ...limits }: DayProps) {
  const [open, setOpen] = useState(false);
  const value = form.values[name];
  return (
    <View style={styles.day}>
      <PickBox
        narrow={narrow}
        label={label}
        value={value}
        placeholder={placeholder}
        isRead={form.isRead(name)}
        onPress={() => setOpen(true)}
      />
      <DaySheet
        visible={open}
        title={label}
        value={isDay(value) ? value : undefined}
        onPick={(day) => form.change({ [name]: day })}
        onClose={() => setOpen(false)}
        {...limits}
      />
    </View>
  );
}

const Forever = ({ form, name }: Props & { name: keyof Days }) => (
  <Chip label={FOREVER} selected={form.values[name] === FOREVER} onPress={() => form.change({ [name]: FOREVER })} />
);

const styles = StyleSheet.create({
  field: { gap: space.s },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  day: { flex: 1 },
});
