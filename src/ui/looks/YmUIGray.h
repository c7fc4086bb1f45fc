#pragma once
class Node;
class Text;

// Greys images and texts, and takes it back. Colours, pictures and words stay.
class YmUIGray {
public:
    static void SetGray(Node* target); // nothing without an image
    static void RemoveGray(Node* target);
    static void SetNodeGray(Node& node) { SetGray(&node); }
    static void RemoveNodeGray(Node& node) { RemoveGray(&node); }
    static void SetTextGray(Text& text);
    static void RemoveTextGray(Text& text);
};
