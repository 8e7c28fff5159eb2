type XmlNode = string | null | { [name: string]: XmlNode | XmlNode[] };

/**
 * An XML text as objects: an element holds its children by name, a name that occurs more than once
 * holds a list. Text pieces stand under "#text", comments under "#comment", attributes under
 * "@attributes".
 */
export function xmlTree(text: string): XmlNode {
  return read(new DOMParser().parseFromString(text, 'text/xml'));
}

function read(node: Node): XmlNode {
  if (node.nodeType !== Node.ELEMENT_NODE && node.nodeType !== Node.DOCUMENT_NODE) {
    return node.nodeValue;
  }
  const fields: Record<string, XmlNode | XmlNode[]> = {};
  const { attributes } = node as Element;
  if (attributes?.length) {
    fields['@attributes'] = Object.fromEntries(
      Array.from(attributes, ({ name, value }) => [name, value]),
    );
  }
  for (const child of node.childNodes) {
    const { nodeName } = child;
    const value = read(child);
    const before = fields[nodeName];
    if (!Object.hasOwn(fields, nodeName)) fields[nodeName] = value;
    else if (Array.isArray(before)) before.push(value);
    else fields[nodeName] = [before, value];
  }
  return fields;
}
