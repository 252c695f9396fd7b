/*
 * Starts a server on this machine in front of one fresh World, and gives back handles to look into
 * that world and to stop everything. startServer registers the gRPC-Web services on one registry,
 * then opens a plain HTTP door and, on request, a TLS door in front of the same services. Each
 * door, script or crowd that gets going leaves a function in one list of closers, and close works
 * through that list from the end.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { createSecureServer } from 'node:http2';
import type { AddressInfo, Server } from 'node:net';
import { join } from 'node:path';
import { callerByProfile, callerByToken } from './callers';
import { localCertificate } from './certificate';
import { ChatDesk } from './chat/ChatDesk';
import { GrpcWebServices } from './grpcWeb';
import { HttpDoor, type DoorOptions } from './httpDoor';
import type { Page } from './page';
import { plainAnswers } from './plainAnswers';
import { Reports } from './reports';
import { serveDirectory } from './services/directory';
import { serveFeeds } from './services/feeds';
import { serveFriends } from './services/friends';
import { serveGameInvites } from './services/gameInvites';
import { serveGroups } from './services/groups';
import { serveIdentity } from './services/identity';
import { serveNotifications } from './services/notifications';
import { servePresence } from './services/presence';
import { PushDesk } from './services/push';
import { servePuzzles } from './services/puzzles';
import { serveRecommendations } from './services/recommendations';
import { addCrowd } from './world/crowd';
import { runScript } from './world/script';
import { World } from './world/world';

const HOST = '127.0.0.1';
/**
 * Worked out from the folder of this module, so the working directory does not matter.
 */
const CERTIFICATE_FOLDER = join(__dirname, '../../.cache/standin');

export interface ServerOptions {
  /** 0 takes any free one, with a free neighbour for the secure door. */
  port: number;
  page?: Page;
  /** Players act by themselves. */
  scripted?: boolean;
  /** 2,000 friends and 200 presence changes a second. */
  crowd?: boolean;
  /** Developer-service mode: gRPC-Web with TLS on the next port. */
  secureDoor?: boolean;
}
type Closer = () => void | Promise<void>;
export interface StandinServer {
  origin: string;
  world: World;
  chat: ChatDesk;
  reports: Reports;
  close(): Promise<void>;
}

export async function startServer(options: ServerOptions): Promise<StandinServer> {
  const world = new World();
  const reports = new Reports();
  const services = new GrpcWebServices();
  serveIdentity(services, world);
  serveFriends(services, world);
  serveNotifications(services, world);
  servePresence(services, world);
  serveDirectory(services, world);
  servePuzzles(services, world);
  serveFeeds(services, world);
  serveGroups(services, world);
  serveGameInvites(services, world);
  serveRecommendations(services, world);
  const pushDesk = new PushDesk(world);
  pushDesk.serve(services);
  const chat = new ChatDesk(world);

  // Both doors get these same objects, so a change made through one is seen through the other.
  // They differ only in the scheme and in how they recognise a caller.
  const shared = {
    services,
    pushDesk,
    chatDesk: chat,
    answers: plainAnswers(world, reports),
    page: options.page,
  };
  const closers: Closer[] = [];
  // Last in, first out, one at a time: the crowd, the script, the secure door, then the plain one.
  const close = async () => {
    for (const closer of closers.reverse()) await closer();
  };
  // open answers with the port really in use, which is the one to go by when options.port is 0.
  const { port } = await open(
    createServer(),
    options.port,
    { ...shared, scheme: 'http', identify: callerByToken(world) },
    closers,
  );
  if (options.secureDoor) {
    // HTTP/2 has no limit of six open requests; HTTP/1.1 stays for WebSockets.
    const secure = createSecureServer({ ...localCertificate(CERTIFICATE_FOLDER), allowHTTP1: true });
    const door = { ...shared, scheme: 'https', identify: callerByProfile(world) } as const;
    try {
      await open(secure, port + 1, door, closers);
    } catch (error) {
      // The plain door is already listening here and would keep its port after a failed start.
      await close();
      // With port 0 the system may give 50000 while 50001 is taken. Then everything starts afresh,
      // new world included, in the hope of a better pair. A port that was asked for by number is
      // not swapped, so its error goes to the caller.
      if (options.port === 0 && (error as NodeJS.ErrnoException).code === 'EADDRINUSE') {
        return startServer(options);
      }
      throw error;
    }
  }
  // These start after the doors, so a failed start leaves no script or crowd running.
  if (options.scripted) closers.push(runScript(world));
  if (options.crowd) closers.push(addCrowd(world, 'juno'));

  return {
    origin: `http://${HOST}:${port}`,
    world,
    chat,
    reports,
    close,
  };
}

async function open(server: Server, port: number, options: DoorOptions, closers: Closer[]) {
  const door = new HttpDoor(options);
  const connections = new Set<{ destroy(): void }>();
  server.on('connection', (socket) => {
    connections.add(socket);
    socket.on('close', () => connections.delete(socket));
  });
  server.on(
    'request',
    (request: IncomingMessage, response: ServerResponse) => void door.handle(request, response),
  );
  server.on('upgrade', (...upgrade: Parameters<HttpDoor['upgrade']>) => door.upgrade(...upgrade));
  await new Promise<void>((resolve, reject) => {
    // A taken port is reported as an event. The rejection carries it to startServer, which reads
    // its code.
    server.once('error', reject);
    server.listen(port, HOST, resolve);
  });
  // Added only once the server listens, so close never deals with a door that did not open.
  closers.push(
    () =>
      new Promise<void>((resolve) => {
        server.close(() => resolve());
        // server.close waits for open connections to end, and a stream or WebSocket can stay open
        // for as long as its client likes.
        for (const connection of connections) connection.destroy();
      }),
  );
  return server.address() as AddressInfo;
}
