import { Tag } from '../../components/controls/Badge';

/** Stands over what is shown by way of example: the platform doesn't know of it, and keeps no change. */
export const SampleNote = ({ label = '示例' }: { label?: string }) => <Tag label={label} tone="warning" />;
