/**
 * Styles the layer that the phone draws over the application: a full cover, a dimmed backdrop with
 * a question sheet, and a stack of notices at the top. The host spans the window but lets the
 * pointer through, and only the cover, the backdrop and the notices take it back, so the
 * application stays usable while none of them is in the way. Colours, gaps and fonts are custom
 * properties that the surrounding page has to define.
 */
export const screenStyles = `
  :host {
    position: fixed;
    inset: 0;
    z-index: 2147483000;
    pointer-events: none;
    font: var(--type-row);
    color: var(--text);
  }
  button, input {
    font: inherit;
    color: inherit;
  }
  .cover, .dim, .notice {
    pointer-events: auto;
  }
  .cover {
    position: absolute;
    inset: 0;
    display: grid;
    align-content: center;
    gap: var(--gap-2);
    width: 100%;
    border: 0;
    background: #333e48;
    color: #fff;
  }
  .dim {
    position: absolute;
    inset: 0;
    display: grid;
    align-items: end;
    padding: var(--gap-4);
    background: var(--dim);
  }
  .sheet {
    display: grid;
    gap: var(--gap-2);
    padding: var(--gap-6) var(--gap-4) var(--gap-4);
    border-radius: 24px;
    background: var(--surface);
    text-align: center;
  }
  .sheet h2 {
    margin: 0;
    font: var(--type-h3);
  }
  .sheet p {
    margin: 0 0 var(--gap-2);
    font: var(--type-body);
    color: var(--text-soft);
  }
  .sheet input {
    min-height: 48px;
    padding: 0 var(--gap-3);
    border: 1px solid var(--line-strong);
    border-radius: 12px;
  }
  .sheet button {
    min-height: 48px;
    border: 0;
    border-radius: 12px;
    background: var(--surface-soft);
  }
  .notices {
    position: absolute;
    inset: var(--gap-2) var(--gap-2) auto;
    display: grid;
    gap: var(--gap-2);
  }
  .notice {
    display: grid;
    gap: var(--gap-1);
    padding: var(--gap-3) var(--gap-4);
    border: 0;
    border-radius: 16px;
    background: var(--surface);
    box-shadow: 0 4px 24px rgb(0 0 0 / 25%);
    text-align: start;
  }
  .notice span {
    font: var(--type-body);
  }
`;
