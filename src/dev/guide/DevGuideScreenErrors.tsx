/*
 * Offers a button that makes the component throw a test error.
 */
import { useEffect, useState } from 'react';
import { Button } from '#/ui/controls/Button';

export function DevGuideScreenErrors() {
  const [isTriggered, setTriggered] = useState(false);
  // Thrown from an effect and not from onPress, since React passes errors from effects to the
  // nearest error boundary but not those from event handlers.
  useEffect(() => {
    if (isTriggered) throw new Error('This is a test error triggered from the Dev Guide');
  }, [isTriggered]);
  return <Button label="Trigger an error" onPress={() => setTriggered(true)} />;
}
