/*
 * Supplies a key and a self-signed certificate for localhost, reusing the pair in the folder while
 * it still holds. Otherwise it assembles the certificate by hand from nested DER values, signs it
 * with a fresh key, and writes both files. The small helpers each return finished bytes, so larger
 * structures are built from the inside out.
 */
import { generateKeyPairSync, randomBytes, sign, X509Certificate } from 'node:crypto';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const LIFETIME_MS = 700 * 24 * 3_600_000;

/**
 * Writes tag, length and content. Lengths below 128 take one byte; 200 becomes 0x81, 200; and 300
 * becomes 0x82, 1, 44. Content of 65,536 bytes or more would not fit this form.
 */
const der = (tag: number, ...parts: Uint8Array[]): Buffer => {
  const content = Buffer.concat(parts);
  const { length } = content;
  const size = length < 128 ? [length] : length < 256 ? [0x81, length] : [0x82, length >> 8, length & 255];
  return Buffer.concat([Buffer.from([tag, ...size]), content]);
};
const sequence = (...parts: Uint8Array[]) => der(0x30, ...parts);
const objectId = (hex: string) => der(0x06, Buffer.from(hex, 'hex'));
/**
 * Drops the century, the separators and the milliseconds: 2030-01-02T03:04:05.678Z becomes
 * 300102030405Z.
 */
const time = (ms: number) =>
  der(
    0x17,
    Buffer.from(
      new Date(ms)
        .toISOString()
        .slice(2)
        .replace(/[-:T]|\.\d+/g, ''),
    ),
  );

const ECDSA_WITH_SHA256 = sequence(objectId('2a8648ce3d040302'));
const COMMON_NAME = sequence(
  der(0x31, sequence(objectId('550403'), der(0x0c, Buffer.from('Kinnet stand-in')))),
);
const ALTERNATIVE_NAMES = sequence(
  objectId('551d11'),
  der(0x04, sequence(der(0x82, Buffer.from('localhost')), der(0x87, Buffer.from([127, 0, 0, 1])))),
);

export interface Certificate {
  key: string;
  cert: string;
}

/** This machine's own key and certificate for localhost, made when there is none that still holds. */
export function localCertificate(folder: string): Certificate {
  const paths = { key: join(folder, 'key.pem'), cert: join(folder, 'cert.pem') };
  // A missing file, an unreadable certificate or a passed end date all lead to a new pair; key and
  // certificate are replaced together because they must match.
  try {
    const found = { key: readFileSync(paths.key, 'utf8'), cert: readFileSync(paths.cert, 'utf8') };
    if (Date.parse(new X509Certificate(found.cert).validTo) > Date.now()) return found;
  } catch {
    // Nothing usable there yet.
  }
  const made = makeCertificate();
  mkdirSync(folder, { recursive: true });
  writeFileSync(paths.key, made.key, { mode: 0o600 });
  writeFileSync(paths.cert, made.cert);
  return made;
}

function makeCertificate(): Certificate {
  const { privateKey, publicKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
  // The leading 1 keeps the number positive, since DER integers are signed.
  const serial = Buffer.concat([Buffer.from([1]), randomBytes(15)]);
  // The order of the parts is fixed by X.509. The same name stands as issuer and as subject, which
  // makes it self-signed, and validity starts an hour back so that a clock slightly behind still
  // accepts it.
  const body = sequence(
    der(0xa0, der(0x02, Buffer.from([2]))),
    der(0x02, serial),
    ECDSA_WITH_SHA256,
    COMMON_NAME,
    sequence(time(Date.now() - 3_600_000), time(Date.now() + LIFETIME_MS)),
    COMMON_NAME,
    publicKey.export({ type: 'spki', format: 'der' }),
    der(0xa3, sequence(ALTERNATIVE_NAMES)),
  );
  // The signature covers exactly the bytes of the body, so these must go into the certificate
  // unchanged. The zero says that no bits of the last byte are unused.
  const signature = der(0x03, Buffer.from([0]), sign('sha256', body, privateKey));
  const base64 = sequence(body, ECDSA_WITH_SHA256, signature).toString('base64');
  return {
    key: privateKey.export({ type: 'pkcs8', format: 'pem' }).toString(),
    cert: `-----BEGIN CERTIFICATE-----\n${base64.replace(/.{64}/g, '$&\n')}\n-----END CERTIFICATE-----\n`,
  };
}
