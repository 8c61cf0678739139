/*
 * Takes the version from app.json, without a build number.
 */
import { expo } from '../../../app.json';

export const getAppVersionText = () => expo.version;
