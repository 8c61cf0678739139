import { Platform } from './core/Platform';
import { serve, type RunningServer } from './core/server';
import { steering } from './core/steering';
import { webFilesIn } from './core/webFiles';
import { addDemonstrationPeople } from './demonstration';
import { areas } from './domains';
import { addDemonstrationDiamonds } from './membership/demonstration';
import { addDemonstrationBusiness } from './merchant/demonstration';
import { addDemonstrationCampaigns, addDemonstrationReferrals } from './talents/demonstration';
import { addDemonstrationBooks } from './wallet/demonstration';

export interface Sandbox extends RunningServer {
  platform: Platform;
}

interface Options {
  /** A free one when left out. */
  port?: number;
  /** The browser build to serve beside the platform. */
  webFolder?: string;
  /** Hears what the person at the terminal should see, such as SMS codes. */
  tell?: (line: string) => void;
}

/** Starts a local platform with fresh demonstration data; everything it knows is gone when it stops. */
export async function startSandbox({ port = 0, webFolder, tell }: Options = {}): Promise<Sandbox> {
  const platform = new Platform(tell);
  addDemonstrationPeople(platform.people);
  addDemonstrationBooks(platform);
  addDemonstrationBusiness(platform);
  addDemonstrationCampaigns(platform);
  addDemonstrationReferrals(platform);
  addDemonstrationDiamonds(platform);
  steering(platform);
  for (const area of areas) area(platform);
  const server = await serve(platform, port, webFolder ? webFilesIn(webFolder) : undefined);
  return { platform, ...server };
}
