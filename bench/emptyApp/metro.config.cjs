/**
 * Bundles the small app with Expo's defaults, but watches the repository's root and borrows its
 * transform options.
 */
const { join } = require('node:path');
const shared = require('../../metro.config.cjs');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
config.watchFolders = [join(__dirname, '../..')];
config.transformer.getTransformOptions = shared.transformer.getTransformOptions;

module.exports = config;
