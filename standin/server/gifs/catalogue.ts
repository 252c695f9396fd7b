/**
 * Holds a fixed list of descriptions of animated pictures and searches it by text. The drafts
 * carry no id; each gets one from its place in the list when the module loads. That same order is
 * the order of search results, because filtering keeps it. An entry contains no image, only the
 * word, colours, motion and proportions from which one can be drawn.
 */
export interface Gif {
  /**
   * Follows from the entry's place in the list, so it is not written in the drafts.
   */
  id: number;
  title: string;
  /** What else it is found by. */
  tags: string;
  /** Written in the picture. */
  word: string;
  /**
   * Moves the word only; the two shapes behind it circle in the same way whatever is chosen here.
   */
  motion: Motion;
  /** Ground, light and accent. */
  colours: readonly [string, string, string];
  /** Height for each unit of width. */
  ratio: number;
}
/**
 * A new name also needs its formula in the `motions` table of the drawing code, which is a
 * `Record` over this type and does not compile without it.
 */
export type Motion = 'bounce' | 'shake' | 'pulse' | 'sway' | 'fly';

/**
 * The order in these trios matters, since `colours` is taken apart by position: ground, light,
 * accent. `as const` keeps each one a tuple of three; a plain array would widen to `string[]`,
 * which does not fit the type.
 */
const NIGHT = ['#0b1d3a', '#4fd1ff', '#7b61ff'] as const;
const ROSE = ['#2a0f2e', '#ff7ab8', '#ffb347'] as const;
const PITCH = ['#06281f', '#5ef2a6', '#22b8cf'] as const;
const EMBER = ['#2b1408', '#ffc857', '#ff5d5d'] as const;

/** The most loved first. */
const drafts: readonly Omit<Gif, 'id'>[] = [
  {
    title: 'Good game',
    tags: 'gg well played end',
    word: 'GG',
    motion: 'bounce',
    colours: NIGHT,
    ratio: 0.75,
  },
  { title: 'Goal!', tags: 'score win cheer party', word: 'GOAL!', motion: 'shake', colours: PITCH, ratio: 1 },
  {
    title: 'Let’s go',
    tags: 'lets go play start ready',
    word: 'LET’S GO',
    motion: 'fly',
    colours: EMBER,
    ratio: 0.6,
  },
  {
    title: 'Nice one',
    tags: 'well played good cheer',
    word: 'NICE',
    motion: 'pulse',
    colours: ROSE,
    ratio: 1,
  },
  {
    title: 'Laughing out loud',
    tags: 'lol laugh funny haha',
    word: 'LOL',
    motion: 'shake',
    colours: EMBER,
    ratio: 0.8,
  },
  {
    title: 'No way',
    tags: 'wow what surprise shock',
    word: 'NO WAY',
    motion: 'sway',
    colours: NIGHT,
    ratio: 0.6,
  },
  {
    title: 'Rematch?',
    tags: 'again play revenge',
    word: 'REMATCH?',
    motion: 'sway',
    colours: ROSE,
    ratio: 0.5,
  },
  {
    title: 'What a save',
    tags: 'goalkeeper keeper defence wow',
    word: 'SAVED',
    motion: 'fly',
    colours: PITCH,
    ratio: 0.75,
  },
  {
    title: 'Oops',
    tags: 'sorry mistake fail own goal',
    word: 'OOPS',
    motion: 'bounce',
    colours: ROSE,
    ratio: 1.2,
  },
  { title: 'Hello', tags: 'hi hey wave welcome', word: 'HI!', motion: 'sway', colours: PITCH, ratio: 1 },
  {
    title: 'Thank you',
    tags: 'thanks cheers kind',
    word: 'THANKS',
    motion: 'pulse',
    colours: NIGHT,
    ratio: 0.6,
  },
  {
    title: 'On fire',
    tags: 'fire hot streak win',
    word: 'ON FIRE',
    motion: 'shake',
    colours: EMBER,
    ratio: 0.75,
  },
  {
    title: 'Be right back',
    tags: 'brb wait pause minute',
    word: 'BRB',
    motion: 'pulse',
    colours: ROSE,
    ratio: 0.8,
  },
  {
    title: 'Too easy',
    tags: 'easy win trash talk',
    word: 'EASY',
    motion: 'bounce',
    colours: EMBER,
    ratio: 1,
  },
  {
    title: 'Champions',
    tags: 'win cup trophy party cheer',
    word: 'CHAMPS',
    motion: 'fly',
    colours: NIGHT,
    ratio: 0.6,
  },
  {
    title: 'Ready to play',
    tags: 'ready start yes',
    word: 'READY',
    motion: 'bounce',
    colours: PITCH,
    ratio: 0.75,
  },
  {
    title: 'Good night',
    tags: 'bye sleep late tired',
    word: 'ZZZ',
    motion: 'sway',
    colours: NIGHT,
    ratio: 1.2,
  },
  { title: 'Wow', tags: 'amazing surprise great', word: 'WOW', motion: 'pulse', colours: EMBER, ratio: 1 },
  {
    title: 'Teamwork',
    tags: 'team together friends pass',
    word: 'TEAM',
    motion: 'bounce',
    colours: PITCH,
    ratio: 0.8,
  },
  {
    title: 'Facepalm',
    tags: 'fail no sad mistake',
    word: 'WHY?',
    motion: 'shake',
    colours: ROSE,
    ratio: 0.75,
  },
  { title: 'Yes!', tags: 'yeah win cheer happy', word: 'YES!', motion: 'fly', colours: ROSE, ratio: 1 },
  { title: 'Nope', tags: 'no never refuse', word: 'NOPE', motion: 'shake', colours: NIGHT, ratio: 0.6 },
  {
    title: 'Hat-trick',
    tags: 'three goals score party',
    word: '3 : 0',
    motion: 'pulse',
    colours: PITCH,
    ratio: 0.75,
  },
  {
    title: 'Last second',
    tags: 'close time late win drama',
    word: '90+5',
    motion: 'shake',
    colours: EMBER,
    ratio: 0.8,
  },
  {
    title: 'Happy birthday',
    tags: 'party cake cheer',
    word: 'HAPPY!',
    motion: 'bounce',
    colours: ROSE,
    ratio: 0.75,
  },
  { title: 'See you later', tags: 'bye goodbye soon', word: 'BYE', motion: 'fly', colours: NIGHT, ratio: 1 },
];

/**
 * The first entry gets 7001 and the twenty-sixth 7026. Putting a draft in the middle or changing
 * the order shifts the ids after it, so an address already handed out would show another picture;
 * adding at the end leaves the existing ids alone.
 */
export const gifs: readonly Gif[] = drafts.map((draft, index) => ({ ...draft, id: 7001 + index }));

/**
 * Finds the entries that contain all the searched words, in whatever order they were typed. `win
 * cheer` gives Goal!, Champions and Yes!, while On fire has only the first word and stays out.
 */
export function findGifs(query: string): Gif[] {
  // Spaces at either end leave empty pieces, which the filter drops. A blank query therefore
  // leaves no words, `every` is true for each entry, and the whole list comes back.
  const words = query.toLowerCase().split(/\s+/).filter(Boolean);
  return gifs.filter(({ title, tags, word }) => {
    // The spaces between the fields keep a match from running over the end of one into the next,
    // since a searched word has no space in it.
    const text = `${title} ${tags} ${word}`.toLowerCase();
    // Part of a word is enough: `goal` also finds What a save, through `goalkeeper`.
    return words.every((searched) => text.includes(searched));
  });
}
