/*
 * Builds its schemas when the module loads. The first argument of t.object lists members that must
 * pass, the second ones that may be undefined but not null.
 */
import { t } from './t';

/** The identifier, time and value records of which backend and bridge messages are made. */

const idObject = () => t.object({ id: t.string });

export const GoogleTimestampParser = t.object({ seconds: t.number, nanos: t.number });
export const GoogleDurationParser = t.object({ seconds: t.number }, { nanos: t.number });

/**
 * No member is required and none excludes another: {} passes, and so does a record with two of the
 * values, so a reader must test which one is present.
 */
export const ValueParser = t.object(
  {},
  {
    stringValue: t.string,
    localizedStringValue: idObject(),
    integerValue: t.number,
    floatValue: t.number,
    timestampValue: GoogleTimestampParser,
    durationValue: GoogleDurationParser,
  },
);

export const PlayerIdParser = idObject();
export const PersonaIdParser = idObject();
export const ProductIdParser = idObject();
export const PlayerNetworkIdStringParser = idObject();
export const DevicePlatformIdStringParser = idObject();

export const EntityIdParser = t.object({ playerId: idObject(), personaId: t.optional(idObject()) });
export const EntityParser = t.object({ id: EntityIdParser }, { displayName: t.string, nickname: t.string });

/** For calls whose answer nobody reads. */
export const emptyResponse = t.object({});
