/*
 * Records mounts and unmounts through an effect to show that switching sub-tabs takes the old page
 * down, and that going back to a page builds it anew.
 */
import { render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Text } from 'react-native';
import { SubTabContent } from './SubTabs';

test('a page exists only while its sub-tab is current', () => {
  const log: string[] = [];
  const Page = ({ name }: { name: string }) => {
    useEffect(() => {
      log.push(`+${name}`);
      return () => void log.push(`-${name}`);
    }, [name]);
    return <Text>{name}</Text>;
  };
  const pages = (current: string) => (
    <>
      {['friends', 'others'].map((tab) => (
        <SubTabContent key={tab} tab={tab} currentTab={current}>
          <Page name={tab} />
        </SubTabContent>
      ))}
    </>
  );
  const { rerender } = render(pages('friends'));
  rerender(pages('others'));
  rerender(pages('friends'));
  // React runs the cleanups of a commit before its new effects, hence `-friends` ahead of
  // `+others`.
  expect(log).toEqual(['+friends', '-friends', '+others', '-others', '+friends']);
  expect(screen.queryByText('others')).toBeNull();
});
