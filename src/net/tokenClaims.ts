/*
 * Reads a token's claims: cuts out the middle one of three dot-separated parts, decodes it to JSON
 * and checks that against a schema. The claims' type is inferred from the same schema, so type and
 * check can't drift apart. A wrong part count, malformed JSON or a wrong shape throws.
 */
import { base64UrlToBytes } from '#/device/base64';
import { type Infer, t } from '#/schema/t';

/** The signature is never examined: claims are for display, no right rests on them. */
function getPayload64(token: string): string {
  // `a.b` leaves `signature64` undefined and `a.b.c.d` puts `d` into `more`; both are refused.
  const [header64, payload64, signature64, ...more] = token.split('.');
  if (header64 === undefined || payload64 === undefined || signature64 === undefined || more.length > 0) {
    throw new Error('Invalid token');
  }
  return payload64;
}

const pelkJwtPayload = t.object({
  iss: t.string,
  exp: t.number,
  ondra: t.object(
    { cli: t.string, prd: t.string },
    {
      pltyp: t.string,
      pid: t.string,
      pty: t.string,
      uid: t.string,
      dpid: t.string,
      pnid: t.string,
      udg: t.boolean,
      psid: t.number,
      ipgeo: t.object({
        ip: t.string,
        cty: t.string,
        reg: t.string,
        cit: t.string,
        isp: t.string,
        lat: t.string,
        lgt: t.string,
        tz: t.string,
      }),
      uif: t.object(
        { udg: t.boolean, cty: t.string, lan: t.string, sta: t.string, ano: t.boolean, agp: t.string },
        { age: t.number },
      ),
      psif: t.array(t.object({ id: t.number, ns: t.string, dis: t.string }, { nic: t.string })),
    },
  ),
});

export type PelkJwtPayload = Infer<typeof pelkJwtPayload>;

export function getPelkJwtPayload(token: string): PelkJwtPayload {
  // `TextDecoder` reads the bytes as UTF-8, which keeps names such as `Zoë` whole.
  const payload: unknown = JSON.parse(new TextDecoder().decode(base64UrlToBytes(getPayload64(token))));
  if (!pelkJwtPayload.validate(payload)) {
    throw new Error(`Invalid payload structure: ${pelkJwtPayload.getLastErrors().join(', ')}`);
  }
  return payload;
}
