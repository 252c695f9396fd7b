import { base64UrlToBytes } from '#/device/base64';
import { type Infer, type Schema, t } from '#/schema/t';

/** The signature is never examined: claims are for display, no right rests on them. */
export function getTokenParts(token: string): { header64: string; payload64: string; signature64: string } {
  const [header64, payload64, signature64, ...more] = token.split('.');
  if (header64 === undefined || payload64 === undefined || signature64 === undefined || more.length > 0) {
    throw new Error('Invalid token');
  }
  return { header64, payload64, signature64 };
}

const pelkJwtHeader = t.object({ kid: t.string, alg: t.string });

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

export type PelkJwtHeader = Infer<typeof pelkJwtHeader>;
export type PelkJwtPayload = Infer<typeof pelkJwtPayload>;

export function decodePelkJwtHeader(header64: string): PelkJwtHeader {
  return decodePart(header64, pelkJwtHeader, 'header');
}

export function decodePelkJwtPayload(payload64: string): PelkJwtPayload {
  return decodePart(payload64, pelkJwtPayload, 'payload');
}

export function getPelkJwtPayload(token: string): PelkJwtPayload {
  return decodePelkJwtPayload(getTokenParts(token).payload64);
}

function decodePart<T>(part64: string, schema: Schema<T>, name: string): T {
  const part: unknown = JSON.parse(new TextDecoder().decode(base64UrlToBytes(part64)));
  if (!schema.validate(part)) {
    throw new Error(`Invalid ${name} structure: ${schema.getLastErrors().join(', ')}`);
  }
  return part;
}
