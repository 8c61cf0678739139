import type { BankCardRegionProvince, CnapsBranch, LianlianBank } from '../../src/api/account/bankCards';
import { cities, findCityByName } from '../location/divisions';

const PLACES = ['山城', '云岭', '黔中', '锦川', '苗岭', '乌江', '映月', '杉林', '南明河', '高原'];
const KINDS = ['银行', '商业银行', '农村商业银行股份有限公司', '村镇银行', '合作银行'];

/** Invented banks, enough for several pages, and three real ones, for which the app has colours. */
export const banks: LianlianBank[] = KINDS.flatMap((kind) => PLACES.map((place) => place + kind))
  .concat('农业银行', '建设银行', '招商银行')
  .map((bank_name, index) => ({
    bank_name,
    bank_code: String(3_120_000 + Math.floor(index / 10) * 1_090_000 + (index % 10) * 10_000).padStart(8, '0'),
  }));

/** The bank that issued a card, by the first six digits of the card's number. */
export const ISSUERS_BY_PREFIX: Record<string, string> = {
  '622848': '山城银行',
  '621700': '云岭商业银行',
  '622260': '黔中银行',
  '622849': '农业银行',
  '622700': '建设银行',
  '622588': '招商银行',
};
/** Returns the bank that issued a card, or undefined if it is unknown. */
export const findIssuer = (cardNo: string): LianlianBank | undefined =>
  banks.find(({ bank_name }) => bank_name === ISSUERS_BY_PREFIX[cardNo.slice(0, 6)]);

/** Looking up the bank takes three seconds if the card's number begins with these digits. */
export const SLOW_CARD_PREFIX = '621226';

/** City codes have six digits here, but one city has a shorter code: the app must accept it. */
export const bankRegions: BankCardRegionProvince[] = [...new Set(cities.map(({ province }) => province))].map(
  (provinceName, index) => ({
    provinceId: index + 1,
    provinceName,
    cities: cities
      .filter(({ province }) => province === provinceName)
      .map(({ id, name }) => ({ cityId: name === '安顺市' ? '5204' : String(520_000 + id), cityName: name })),
  }),
);

/** Returns the branches of a bank in a city, one for each district. */
export function getBranches(bank: string, cityName: string): CnapsBranch[] {
  const city = findCityByName(cityName);
  return (city?.districts ?? []).map(({ id, name }) => ({
    cnaps_code: `31${String(city!.id).padStart(4, '0')}${String(id).padStart(6, '0')}`,
    cnaps_name: `${bank || banks[0]!.bank_name}${city!.short}${name.replace(/[区县市]$/, '')}支行`,
    addr: `${city!.name}${name}中华路 ${(id % 90) + 1} 号`,
  }));
}
