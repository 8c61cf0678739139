/*
 * Joins the configured version and the remembered build into one text.
 */
import { expo } from '../../app.json';
import { installedBuild } from './appPackage';

/**
 * Without a stored build, version 1.4.0 reads "1.4.0 (1)".
 */
export const getAppVersionText = async () => `${expo.version} (${await installedBuild()})`;
