import regular from '@expo-google-fonts/figtree/400Regular/Figtree_400Regular.ttf';
import italic from '@expo-google-fonts/figtree/400Regular_Italic/Figtree_400Regular_Italic.ttf';
import semiBold from '@expo-google-fonts/figtree/600SemiBold/Figtree_600SemiBold.ttf';
import { loadAsync } from 'expo-font';

/** Registers the app's typeface. The phone itself has fonts for the scripts that it lacks. */
export const loadFonts: (locale: string) => Promise<void> = () =>
  loadAsync({ 'Figtree-Regular': regular, 'Figtree-SemiBold': semiBold, 'Figtree-Italic': italic });
