/*
 * Adds three reviewed applications, two approved and one rejected, all with empty forms.
 */
import { daysAgo } from '../core/localTime';
import type { Platform } from '../core/Platform';
import { Applications, type Role } from './Applications';

/** Who was let into the business side, and who was not. */
export function demonstration(platform: Platform): void {
  const applications = platform.of(Applications);
  // Applies two days before the review: 3 means applied 5 days ago and answered 3 days ago. A
  // `reason` turns the approval into a rejection.
  const apply = (uuid: string, role: Role, name: string, days: number, reason?: string) => {
    const person = platform.people.withUuid(uuid)!;
    const made = applications.add({ role, person, name, form: {}, at: daysAgo(days + 2, '10:12:00') });
    applications.review(made, reason, daysAgo(days, '15:40:00'));
  };
  apply('person-chen', 'merchant', '老黔贵酸汤鱼馆', 540);
  apply('person-lin', 'merchant', '晓雨的面馆', 3, '营业执照照片不清晰，请重新上传');
  apply('person-zhou', 'agent', '贵阳云栖商务服务有限公司', 690);
}
