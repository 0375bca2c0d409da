#pragma once

#include <initializer_list>

class MXMLElement;

// For overrides of MControl::WriteHelp, after they have called it: what this kind of control is, and how it is used.
// The texts are translated here. Name and description replace earlier ones; hints are added to them.
void WriteControlHelp(
    MXMLElement& help, const char* name, const char* description, std::initializer_list<const char*> hints = {});
void AddHelpHint(MXMLElement& help, const char* hint);
