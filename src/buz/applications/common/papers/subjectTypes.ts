/** What kind of subject a business licence was given to: on the chips of the forms, and in what was sent. */
export const SUBJECT_TYPES = [
  { key: 'SUBJECT_TYPE_INDIVIDUAL', label: '个体户', fullName: '个体户' },
  { key: 'SUBJECT_TYPE_ENTERPRISE', label: '企业', fullName: '企业' },
  { key: 'SUBJECT_TYPE_INSTITUTIONS', label: '党政机关', fullName: '党政、机关及事业单位' },
  { key: 'SUBJECT_TYPE_OTHERS', label: '其他组织', fullName: '其他组织' },
  { key: 'SUBJECT_TYPE_USER', label: '个人', fullName: '个人' },
] as const;

export type SubjectType = (typeof SUBJECT_TYPES)[number]['key'];

export const isSubjectType = (type: unknown): type is SubjectType => SUBJECT_TYPES.some(({ key }) => key === type);

/** A type that the app doesn't know is shown as it came. */
export const subjectTypeName = (type: string): string =>
  SUBJECT_TYPES.find(({ key }) => key === type)?.fullName ?? type;

const SIGNS: [SubjectType, RegExp][] = [
  // These also call themselves enterprises, legal persons or, in brackets, individuals.
  ['SUBJECT_TYPE_OTHERS', /民办非企业|社会团体|基金会/],
  ['SUBJECT_TYPE_INDIVIDUAL', /个体|个人独资|农民专业/],
  ['SUBJECT_TYPE_INSTITUTIONS', /事业单位|机关/],
  ['SUBJECT_TYPE_ENTERPRISE', /有限|股份|企业|公司|集体|国有|法人|组织/],
];

/** From the words on the licence; nothing where it has none. */
export const subjectTypeIn = (words: string): SubjectType | '' =>
  words && (SIGNS.find(([, sign]) => sign.test(words))?.[0] ?? 'SUBJECT_TYPE_OTHERS');
