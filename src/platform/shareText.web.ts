/** Offers the text to the person's other apps; a browser that knows none of them copies or saves it. */
export async function shareText(text: string): Promise<void> {
  const canShare = 'share' in navigator && navigator.canShare({ text });
  if (canShare) return navigator.share({ text }).catch(ignoreDismissal);
  try {
    await navigator.clipboard.writeText(text);
  } catch {
    save(text);
  }
}

function ignoreDismissal(error: Error) {
  if (error.name !== 'AbortError') throw error;
}

function save(text: string) {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(new Blob([text], { type: 'text/plain' }));
  link.download = 'kinnet.txt';
  link.click();
  URL.revokeObjectURL(link.href);
}
