import { apiService } from '../../api/ApiService';
import type { HelpPlatform } from '../../api/help/helpCentre';
import { DEFAULT_CONTACTS } from '../../config/settings';

export type Contacts = typeof DEFAULT_CONTACTS;

/** How to reach the customer service. What the platform leaves empty on purpose stays empty. */
export async function fetchContactInfo(platform: HelpPlatform = 'life'): Promise<Contacts> {
  const [phone, email, website] = await Promise.all([
    read('phone', platform),
    read('email', platform),
    read('website', platform),
  ]);
  return { phone, email, website };
}

async function read(name: keyof Contacts, platform: HelpPlatform): Promise<string> {
  const { success, data } = await apiService.getSystemConfig(`service_${name}`, platform);
  return success && data ? data.value || '' : DEFAULT_CONTACTS[name];
}

const SCHEME = /^https?:\/\//;

/** The web site as it is shown, and as it opens. */
export const websiteName = (website: string) => website.replace(SCHEME, '');
export const websiteAddress = (website: string) => (SCHEME.test(website) ? website : `https://${website}`);
