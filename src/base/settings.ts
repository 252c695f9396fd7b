/**
 * The addresses and keys that a build is made for. The build variable EXPO_PUBLIC_SETTINGS holds them as a
 * JSON record of texts; what it leaves out takes its development value, so keys never stand in the code.
 */
const source = process.env.EXPO_PUBLIC_SETTINGS as string | undefined;
const settings = JSON.parse(source || '{}') as Readonly<Record<string, string>>;

export function setting(name: string, developmentValue: string): string {
  return settings[name] ?? developmentValue;
}
