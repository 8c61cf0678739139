import { apiService } from '../../api/ApiService';
import type { HelpPlatform } from '../../api/help/helpCentre';
import { DEFAULT_CONTACTS } from '../../config/settings';

export type ContactInfo = typeof DEFAULT_CONTACTS;

/**
 * Loads how to reach the customer service. If a value can't be loaded, the default is used. A value that is empty on
 * the server stays empty.
 */
export async function fetchContactInfo(platform: HelpPlatform = 'life'): Promise<ContactInfo> {
  const [phone, email, website] = await Promise.all([
    loadContact('phone', platform),
    loadContact('email', platform),
    loadContact('website', platform),
  ]);
  return { phone, email, website };
}

async function loadContact(name: keyof ContactInfo, platform: HelpPlatform): Promise<string> {
  const { success, data } = await apiService.getSystemConfig(`service_${name}`, platform);
  return success && data ? data.value || '' : DEFAULT_CONTACTS[name];
}

const SCHEME = /^https?:\/\//;

export const removeUrlScheme = (website: string) => website.replace(SCHEME, '');
export const ensureUrlScheme = (website: string) => (SCHEME.test(website) ? website : `https://${website}`);
