/*
 * Tests how form steps clear values that no longer fit after the user changes an earlier choice.
 * `open` renders one step over real React state with a fake `apply`, and hands back functions that
 * read the values, change them and finish uploads. The tests press controls by their accessibility
 * labels and then compare the form values, so the steps' own handlers run.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { useAuth } from '../../../../services/session/AuthContext';
import { findRegionIds, parseServiceRegions } from '../../common/serviceRegions';
import { BusinessCategoryFields } from '../BusinessCategoryFields';
import { EMPTY, type MerchantApplyFormData } from '../merchantForm';
import type { MerchantApply } from '../useMerchantApply';
import { RegionAndReferralStep } from './RegionAndReferralStep';
import { SettlementStep } from './SettlementStep';

// The viewer is replaced by an empty component, since no test here opens a photo. Jest lifts these
// `jest.mock` calls above the imports, so the steps get the mocks too.
jest.mock('../../../../components/layers/MediaViewer', () => ({ MediaViewer: () => null }));
jest.mock('../../../../services/session/AuthContext');
// Only `isLoggedIn` is supplied, so code under test that reads another member of the session gets
// undefined.
jest.mocked(useAuth).mockReturnValue({ isLoggedIn: false } as ReturnType<typeof useAuth>);

const district = (id: number, name: string) => ({ id, name, is_enabled: 1, status: 1 });
/**
 * The first city needs two districts, so that a test can switch district within one city; the
 * second gives it somewhere else to go.
 */
const regions = parseServiceRegions([
  { id: 1, city: '贵阳市', areas: [district(11, '花溪区'), district(12, '云岩区')] },
  { id: 2, city: '遵义市', areas: [district(21, '汇川区')] },
]);

/** Renders a step with a fake form. Photos finish uploading when the test calls `arrive`. */
function open(Step: React.ComponentType<{ apply: MerchantApply }>, filledIn: Partial<MerchantApplyFormData>) {
  // Assigned anew in each render of `Filled`, so `values()` returns the latest state and not the
  // state at the time of `open`.
  let form!: { values: MerchantApplyFormData; change: MerchantApply['form']['change'] };
  // Callbacks stay in this list after they have run, so a second `arrive` delivers the same photo
  // again.
  const arriving: ((address: string) => void)[] = [];
  function Filled() {
    const [values, setValues] = useState({ ...EMPTY, ...filledIn });
    // Accepts a partial object or a function of the present values, and merges the result over
    // them. Fields that are not named keep their values.
    const change: typeof form.change = (next) =>
      setValues((present) => ({ ...present, ...(typeof next === 'function' ? next(present) : next) }));
    form = { values, change };
    const errorProps = () => ({});
    const field = (name: keyof MerchantApplyFormData) => ({ value: values[name] });
    // No upload starts: the callback is only stored, which lets a test change the form between the
    // press and the arrival.
    const uploads = {
      isBusy: () => false,
      upload: (_place: string, _photo: object, use: (address: string) => void) => void arriving.push(use),
    };
    // The ids are looked up from the city and district names on each render, so they follow the
    // choice made in the step.
    const loaded = {
      ...findRegionIds(regions, values.shopCity, values.shopDistrict),
      regionAgentStatus: 'no',
      queries: { regions: { data: regions }, referrer: { data: { hasReferrer: true, nickname: '' } } },
    };
    const apply = { form: { ...form, errorProps, field, filling: 0 }, uploads, loaded };
    return <Step apply={apply as unknown as MerchantApply} />;
  }
  render(<Filled />);
  return {
    values: () => form.values,
    change: (changes: Partial<MerchantApplyFormData>) => act(() => form.change(changes)),
    arrive: () => act(() => arriving.forEach((use) => use('late.jpg'))),
  };
}

/**
 * Categories made here differ only in their qualification text; the id is 1 for each.
 */
const business = (special_qualification: string) => ({
  id: 1,
  mcc_code: '',
  level1: '',
  level2: '',
  level3: '',
  special_qualification,
});

// One press stores one callback, which then arrives twice. The first time another category is set
// and the photo is dropped; the second time the original is back and it is accepted. The check
// therefore has to look at the category on arrival.
test('drops a licence photo if the business category changes during the upload', () => {
  const { values, change, arrive } = open(BusinessCategoryFields, { mcc: business('特种行业许可证') });
  fireEvent.press(screen.getByLabelText(/^点击上传/));
  change({ mcc: business('食品经营许可证') });
  arrive();
  expect(values().mccQualificationUploads).toEqual([]);
  change({ mcc: business('特种行业许可证') });
  arrive();
  expect(values().mccQualificationUploads).toEqual(['late.jpg']);
});

// Pressing the account type that is already set must keep its permit. Switching to the personal
// card must clear the permit and the card photo, which leaves the form equal to `EMPTY`.
test('removes the photos of a bank card when the user chooses another kind of account', () => {
  const { values, change } = open(SettlementStep, {});
  fireEvent.press(screen.getByLabelText('对公账户结算'));
  change({ settlementBankCardFrontUrl: 'late.jpg', corporateOpenPermitUrl: 'permit.jpg' });
  fireEvent.press(screen.getByLabelText('对公账户结算'));
  expect(values()).toMatchObject({ settlementMethod: 'corporate', corporateOpenPermitUrl: 'permit.jpg' });
  change({ settlementBankCardFrontUrl: 'late.jpg' });
  fireEvent.press(screen.getByLabelText('法人代表个人银行卡结算'));
  expect(values()).toEqual(EMPTY);
});

const CODE = { agentInviteCode: 'LMRAG-1', boundAgentUuid: 'agent' };
/**
 * Opens the region picker, presses the names in order and confirms. A district has to follow its
 * city, unless that city is already chosen.
 */
const choose = (...names: string[]) => {
  fireEvent.press(screen.getByLabelText(/^开店区域/));
  for (const name of [...names, '确定']) fireEvent.press(screen.getByLabelText(name));
};

// A city without a district does not clear the code yet, and going back to the same district keeps
// it. Only a different district, 云岩区 after 花溪区, removes it, even with another city chosen in
// between.
test("removes the old district's agent code when the merchant chooses another district", () => {
  const { values } = open(RegionAndReferralStep, { shopCity: '贵阳市', shopDistrict: '花溪区', ...CODE });
  choose('遵义市');
  expect(values()).toMatchObject({ shopCity: '遵义市', shopDistrict: '', ...CODE });
  choose('贵阳市', '花溪区');
  expect(values()).toMatchObject({ shopDistrict: '花溪区', ...CODE });
  choose('遵义市');
  choose('贵阳市', '云岩区');
  expect(values()).toMatchObject({ shopDistrict: '云岩区', agentInviteCode: '', boundAgentUuid: '' });
});

// Here the code is present while the district is still empty, so there is no earlier district that
// could match the new one.
test("removes an agent's code that belongs to no district when the merchant chooses one", () => {
  const { values } = open(RegionAndReferralStep, { shopCity: '贵阳市', ...CODE });
  choose('花溪区');
  expect(values()).toMatchObject({ shopDistrict: '花溪区', agentInviteCode: '', boundAgentUuid: '' });
});
