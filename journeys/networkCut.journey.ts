import { Kinnet } from './kinnet';

/** Long enough for connections to be given up on both sides. */
const CUT_MS = 20_000;

let kinnet: Kinnet;
beforeAll(async () => (kinnet = await Kinnet.start()));
afterAll(() => kinnet.stop());

test('after a cut of the network the list heals by itself', async () => {
  const juno = await kinnet.openAs('juno', { provokesErrors: true });
  await juno.getByText('kestrel_9', { exact: true }).waitFor();
  await juno.context().setOffline(true);
  await juno.getByText('kestrel_9', { exact: true }).waitFor({ state: 'detached' });
  kinnet.server.world.social.unfriend('juno', 'kestrel');
  await juno.waitForTimeout(CUT_MS);
  await juno.context().setOffline(false);
  await juno.getByText('Ottoline', { exact: true }).waitFor();
  await juno.getByText('kestrel_9', { exact: true }).waitFor({ state: 'detached' });
});
