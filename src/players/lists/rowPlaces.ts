import type { TovakPlayer } from '#/social/friendsList/sections';
import { getFriendRowPitch } from '../rows/FriendRow';

/** A part of a list's length, in points. */
export interface Span {
  from: number;
  to: number;
}

/** Rows of a section, and the height at which they begin. */
export interface PlacedRows {
  top: number;
  rows: readonly TovakPlayer[];
}

/** The rows of a section that touch the span, with the position of the first one. */
export function getRowsWithin({ top, rows }: PlacedRows, span: Span) {
  const pitch = getFriendRowPitch();
  const first = Math.max(0, Math.floor((span.from - top) / pitch));
  return { first, rows: rows.slice(first, Math.max(0, Math.ceil((span.to - top) / pitch))) };
}

/** By how much most of the rows in the span have moved. */
export function getShift(before: readonly PlacedRows[], after: readonly PlacedRows[], span: Span): number {
  const pitch = getFriendRowPitch();
  const places = new Map(
    after.flatMap(({ top, rows }) => rows.map(({ rowId }, index) => [rowId, top + index * pitch])),
  );
  const shifts = before.flatMap((section) => {
    const { first, rows } = getRowsWithin(section, span);
    return rows.flatMap(({ rowId }, index) => {
      const place = places.get(rowId);
      return place === undefined ? [] : place - section.top - (first + index) * pitch;
    });
  });
  return shifts.sort((a, b) => a - b)[shifts.length >> 1] ?? 0;
}
