#pragma once

class MWindows;

// Registers every kind of control with MXmlLoader, under the name of its XML element.
void InstallControlCreators(MWindows& windows);
