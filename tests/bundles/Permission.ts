import type { PermissionDialog } from './PermissionDialog';
import type { PhoneKind } from './reactNativeModules';

/** Imitates a permission of the phone, such as for the camera. The user always grants it. */
export class Permission {
  /**
   * Set this if the user has allowed access "only this time", and that time is over. Android then reports a final
   * refusal until the app asks again.
   */
  hasExpired = false;

  private isGranted: boolean;

  /** On an iPhone, the permission is already granted when the test begins. */
  constructor(
    kind: PhoneKind,
    private readonly dialog: PermissionDialog,
  ) {
    this.isGranted = kind === 'ios';
  }

  readonly get = async () => {
    if (this.hasExpired) return { status: 'denied', granted: false, canAskAgain: false, expires: 'never' };
    const status = this.isGranted ? 'granted' : 'undetermined';
    return { status, granted: this.isGranted, canAskAgain: true, expires: 'never' };
  };

  readonly request = async () => {
    if (this.hasExpired || !this.isGranted) await this.dialog.show();
    this.hasExpired = false;
    this.isGranted = true;
    return this.get();
  };
}
