/*
 * Leaves it to afterScript when the app's main function runs.
 */
import { main } from '#/app/main';
import { afterScript } from '#/platform/afterScript';

afterScript(() => main());
