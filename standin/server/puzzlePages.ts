/** The puzzles of the outside provider, by the name in their page's address. */
export const puzzlePages: Readonly<Record<string, string>> = { powergrid: powerGridPage() };

/**
 * A page tells the app when its clock should run, when the game is solved and when to show the results; the app calls
 * `Rudo.onGamePaused`. Pressing a lamp switches it and its neighbours; the game is won when all are lit.
 */
function powerGridPage(): string {
  // All nine lamps start lit, then lamps 0 and 4 are pressed: pressing 0 darkens 0, 1 and 3, and
  // pressing 4 relights 1 and 3 but darkens 4, 5 and 7. That leaves 0, 4, 5 and 7 dark. A second
  // press undoes the first, so the puzzle can be solved by pressing 0 and 4 again. The tests on
  // `at % 3` stop a press from reaching into the next row, and `other in lit` drops places above
  // or below the grid. Once solved, presses and `onGamePaused` do nothing, and `showResults`
  // follows `gameCompleted` by 900 ms.
  return `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Power Grid</title>
<style>
  html { height: 100%; color: #eef4ff; font: 16px/1.4 system-ui, sans-serif; background: transparent }
  body { min-height: 100%; margin: 0; padding: 24px 16px; box-sizing: border-box;
    display: grid; place-content: center; justify-items: center; gap: 24px; text-align: center }
  h1 { margin: 0; font-size: 24px } p { margin: 0; max-width: 300px; color: #a9b8d6 }
  #grid { display: grid; grid-template-columns: repeat(3, 1fr); gap: 12px; width: min(78vw, 320px) }
  button { font: inherit; color: inherit; border: 0; cursor: pointer; touch-action: manipulation }
  #grid button { aspect-ratio: 1; border-radius: 20px; background: #132f4c; font-size: 32px;
    transition: background .2s, box-shadow .2s, transform .1s }
  #grid button:active { transform: scale(.94) }
  #grid [aria-pressed=true] { background: #ffca28; box-shadow: 0 0 24px #ffca2888 }
  #start { min-height: 48px; padding: 0 32px; border-radius: 24px; background: #2f6bff; font-weight: 700 }
  .solved #grid button { background: #66bb6a; box-shadow: 0 0 32px #66bb6a99 }
  .waiting #grid { opacity: .35; pointer-events: none } #start { visibility: hidden }
  .waiting #start { visibility: visible }
</style>
<body class="waiting">
<h1>Power Grid</h1>
<p id="hint">Light every lamp. Each press also switches the lamps beside it.</p>
<div id="grid"></div>
<button id="start">Start</button>
<script>
  const tell = (type) => {
    const text = JSON.stringify({ type });
    if (window.ReactNativeWebView) ReactNativeWebView.postMessage(text);
    else parent.postMessage(text, '*');
  };
  const { classList } = document.body;
  const start = document.getElementById('start');
  const lit = Array(9).fill(true);
  const press = (at) => {
    for (const other of [at, at - 3, at + 3, at % 3 ? at - 1 : -1, at % 3 < 2 ? at + 1 : -1])
      if (other in lit) lit[other] = !lit[other];
  };
  [0, 4].forEach(press);
  const lamps = lit.map((_, at) => {
    const lamp = document.createElement('button');
    lamp.ariaLabel = 'Lamp ' + (at + 1);
    lamp.onclick = () => {
      if (classList.contains('solved')) return;
      press(at);
      draw();
      if (!lit.every(Boolean)) return;
      classList.add('solved');
      tell('gameCompleted');
      setTimeout(() => tell('showResults'), 900);
    };
    return document.getElementById('grid').appendChild(lamp);
  });
  const draw = () => lamps.forEach((lamp, at) => (lamp.ariaPressed = String(lit[at])));
  draw();
  start.onclick = () => {
    classList.remove('waiting');
    tell('startOrResumeTimer');
  };
  window.Rudo = {
    onGamePaused: () => {
      if (classList.contains('solved')) return;
      start.textContent = 'Resume';
      classList.add('waiting');
    },
  };
</script>`;
}
