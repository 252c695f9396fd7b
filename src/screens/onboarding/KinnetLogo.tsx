/*
 * Draws the logo centred in a box of 231 by 60, where contain keeps its proportions, with a label
 * for screen readers.
 */
import { Image, StyleSheet } from 'react-native';
import logo from '#assets/logos/logo_kinnet.png';
import { DimensionSpace } from '#/ui/theme/scales';

export function KinnetLogo() {
  return <Image source={logo} resizeMode="contain" accessibilityLabel="Kinnet" style={styles.logo} />;
}

const styles = StyleSheet.create({
  logo: { width: 231, height: 60, alignSelf: 'center', marginBottom: DimensionSpace.Medium },
});
