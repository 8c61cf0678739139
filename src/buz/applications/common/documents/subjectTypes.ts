/**
 * Types of legal entities. `label` is the short name for the buttons of the form, `fullName` is for summaries of the
 * application.
 */
export const SUBJECT_TYPES = [
  { key: 'SUBJECT_TYPE_INDIVIDUAL', label: '个体户', fullName: '个体户' },
  { key: 'SUBJECT_TYPE_ENTERPRISE', label: '企业', fullName: '企业' },
  { key: 'SUBJECT_TYPE_INSTITUTIONS', label: '党政机关', fullName: '党政、机关及事业单位' },
  { key: 'SUBJECT_TYPE_OTHERS', label: '其他组织', fullName: '其他组织' },
  { key: 'SUBJECT_TYPE_USER', label: '个人', fullName: '个人' },
] as const;

export type SubjectType = (typeof SUBJECT_TYPES)[number]['key'];

export const isSubjectType = (type: unknown): type is SubjectType => SUBJECT_TYPES.some(({ key }) => key === type);

/** Returns the full name of a type of legal entity, or the type itself if the app doesn't know it. */
export const getSubjectTypeName = (type: string): string =>
  SUBJECT_TYPES.find(({ key }) => key === type)?.fullName ?? type;

const SUBJECT_TYPE_PATTERNS: [SubjectType, RegExp][] = [
  // Check these first: their names may also contain 企业 (company), 法人 (legal person) or 个体 (individual).
  ['SUBJECT_TYPE_OTHERS', /民办非企业|社会团体|基金会/],
  ['SUBJECT_TYPE_INDIVIDUAL', /个体|个人独资|农民专业/],
  ['SUBJECT_TYPE_INSTITUTIONS', /事业单位|机关/],
  ['SUBJECT_TYPE_ENTERPRISE', /有限|股份|企业|公司|集体|国有|法人|组织/],
];

/**
 * Finds the type of entity in the text of a licence, or 其他组织 (other) if no type fits. Returns an empty string if there
 * is no text.
 */
export const detectSubjectType = (text: string): SubjectType | '' =>
  text && (SUBJECT_TYPE_PATTERNS.find(([, pattern]) => pattern.test(text))?.[0] ?? 'SUBJECT_TYPE_OTHERS');
