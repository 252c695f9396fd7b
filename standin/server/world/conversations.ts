/*
 * Supplies the chat history the world starts with, one entry for each pair of players, its lines
 * in the order they were written. Times are ages in minutes rather than dates, so they mean
 * nothing until counted back from a chosen moment. A line is plain text or an object with an emoji
 * or a quick key. The types check neither the order of the ages nor the unread counts, so both
 * must be kept right by hand.
 */
import type { Saying } from './words';

export interface Conversation {
  /**
   * The order of the two says nothing about who wrote first: juno stands before marlow, who opens
   * their conversation. Each sender in the lines has to be one of these two.
   */
  between: readonly [string, string];
  /** Who said what, and how many minutes ago; the oldest first. */
  lines: readonly (readonly [from: string, minutesAgo: number, saying: Saying])[];
  /** So many of the last lines still wait to be read by the one who didn't write them. */
  unread?: number;
}

/**
 * In minutes, the unit of the ages below. Taking minutes off moves a line towards the present: 26
 * * HOUR is 1560 minutes ago, and 26 * HOUR - 7 is 1553, seven minutes later.
 */
const HOUR = 60;
/**
 * 1440 minutes, so 2 * DAY + 95 is 2975 minutes, or two days, an hour and 35 minutes.
 */
const DAY = 24 * HOUR;

/** What friends have written to each other before the world begins. */
export const conversations: readonly Conversation[] = [
  {
    between: ['juno', 'marlow'],
    lines: [
      ['marlow', 2 * DAY + 95, 'Northern Cup starts Thursday. You in?'],
      ['juno', 2 * DAY + 90, 'Only if I am not in goal again'],
      ['marlow', 2 * DAY + 89, { emoji: '😂' }],
      ['juno', 2 * DAY + 20, { quick: 'im_ready' }],
      ['marlow', 75, 'We are through to the quarter final!'],
      ['juno', 70, { emoji: '🏆' }],
      ['marlow', 12, 'Next match tonight, we are one short'],
      ['marlow', 11, { quick: 'want_to_join_us' }],
    ],
    unread: 2,
  },
  {
    between: ['juno', 'otto'],
    lines: [
      ['otto', 26 * HOUR, { quick: 'gg' }],
      ['juno', 26 * HOUR - 1, { quick: 'well_played' }],
      ['otto', 26 * HOUR - 2, 'That last save though'],
      ['juno', 26 * HOUR - 6, 'Pure luck. Do not tell Marlow'],
      ['otto', 26 * HOUR - 7, 'Already told him'],
    ],
  },
  {
    between: ['juno', 'mochi'],
    lines: [
      ['mochi', 9 * HOUR + 4, 'Anyone awake?'],
      ['mochi', 9 * HOUR, { quick: 'lets_play' }],
      ['juno', 3 * HOUR, 'Some of us sleep at four in the morning'],
      ['mochi', 3 * HOUR - 8, 'Sleep is for the bench'],
    ],
    unread: 1,
  },
  {
    between: ['juno', 'tavi'],
    lines: [
      ['tavi', 12 * DAY, { quick: 'hi' }],
      ['juno', 12 * DAY - 3, { quick: 'hey_there' }],
      ['tavi', 12 * DAY - 5, 'Good round. I never saw you on that last hill'],
      ['juno', 70, 'Rematch this weekend?'],
    ],
    unread: 1,
  },
  {
    between: ['juno', 'bram'],
    lines: [
      ['juno', 21 * HOUR, 'Are you ever going to buy the new Quarren?'],
      ['bram', 20 * HOUR, 'The old one still has a few yards in it'],
    ],
  },
  {
    between: ['marlow', 'otto'],
    lines: [
      ['otto', 5 * HOUR, 'Juno saved three in a row yesterday'],
      ['marlow', 5 * HOUR - 2, 'So she CAN play in goal'],
      ['otto', 40, 'You did not hear it from me'],
    ],
    unread: 1,
  },
  {
    between: ['sable', 'pax'],
    lines: [
      ['pax', 8 * HOUR, 'What does column F in your spreadsheet mean?'],
      ['sable', 7 * HOUR, 'Wind'],
      ['pax', 7 * HOUR - 1, { emoji: '🔥' }],
    ],
    unread: 1,
  },
  {
    between: ['otto', 'kestrel'],
    lines: [
      ['kestrel', 90, { quick: 'can_i_join_you' }],
      ['otto', 89, { quick: 'yeah' }],
      ['kestrel', 20, { quick: 'thanks' }],
    ],
  },
  {
    between: ['bram', 'zoe'],
    lines: [
      ['bram', 9 * DAY, 'Heard you are coming back!'],
      ['bram', 20 * HOUR, 'Your place in the team is still free'],
    ],
    unread: 2,
  },
];
