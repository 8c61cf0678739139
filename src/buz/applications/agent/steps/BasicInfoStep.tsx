/*
 * Renders the first step of the agent form from the shared `apply` object. The identity data is
 * loaded from the account and is read-only, while the email address and the region are written to
 * the form through `change`. Whether the email address is verified is itself a form value, so it
 * has to be reset when the contact changes.
 */
import { StyleSheet, View } from 'react-native';

import { ReadOnlyField } from '../../../../components/controls/TextField';
import { TextLink } from '../../../../components/controls/TextLink';
import { ErrorCard } from '../../../../components/page/PageState';
import { FormSkeleton } from '../../../../components/page/Skeleton';
import { space } from '../../../../components/tokens';
import { openRoute } from '../../../../services/navigation/openRoute';
import { StepHeading } from '../../common/ApplicationFormScreen';
import { ServiceRegionField } from '../../common/ServiceRegionField';
import { VerifiedContactField } from '../../common/VerifiedContactField';
import type { AgentApply } from '../useAgentApply';

interface Props {
  apply: AgentApply;
}

/** Step 1: the applicant's name, email address and region. */
export function BasicInfoStep({ apply }: Props) {
  const { form, regions, emailCode } = apply;
  // The region's names and ids are written in a single `change`, so that they can't disagree. The
  // province is emptied because the selection supplies none, and an older province must not stay
  // beside a new city.
  const { values, change } = form;
  return (
    <>
      <StepHeading title="基本信息" hint="以下信息使用本账号实名认证信息，无需填写" />
      <Applicant apply={apply} />
      <VerifiedContactField
        kind="email"
        label="联系人邮箱"
        hint="用于接收审核与业务通知，需完成邮箱验证"
        placeholder="请输入邮箱"
        contactField={form.field('contactEmail')}
        codeField={form.field('contactEmailCode')}
        isVerified={values.contactEmailVerified}
        onChanged={() => change({ contactEmailVerified: false })}
        verification={emailCode}
      />
      <ServiceRegionField
        label="代理区域"
        note="仅支持已开通的城市/区域"
        regions={regions}
        city={values.regionCity}
        district={values.regionDistrict}
        onSelect={({ city, district, cityId, districtId }) =>
          change({
            regionProvince: '',
            regionCity: city,
            regionDistrict: district,
            regionCityId: cityId,
            regionDistrictId: districtId,
          })
        }
        {...form.errorProps('regionCity')}
      />
    </>
  );
}

/** Shows the verified name, phone number and ID number of the account. The user can't change them here. */
function Applicant({ apply: { applicant } }: Props) {
  const { data, failure, isNotFound, reload } = applicant;
  // Data comes before failure: once `data` is set, the facts are shown even if `failure` is set as
  // well. Having neither means that loading is still going on.
  if (!data) {
    if (!failure) return <FormSkeleton fields={3} label="正在加载实名信息…" />;
    // Every failure offers a retry. The link to real-name authentication is added only for
    // `isNotFound`, where loading again may not be enough.
    return (
      <View style={styles.facts}>
        <ErrorCard message={failure} onRetry={() => void reload()} />
        {isNotFound && <TextLink hasArrow label="去实名认证" onPress={() => openRoute('RealNameAuth')} />}
      </View>
    );
  }
  // `as const` keeps each entry a pair, so that label and value can be destructured with their own
  // types. The label is also the React key and must stay unique.
  const facts = [
    ['姓名', data.name],
    ['手机号', data.phone],
    ['身份证号', data.idCard],
  ] as const;
  return (
    <View style={styles.facts}>
      {facts.map(([label, value]) => (
        <ReadOnlyField key={label} label={label} value={value || '—'} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ facts: { gap: space.l } });
