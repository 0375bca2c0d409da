#pragma once

class MControl;
class MPluginParameters;

// Fills a page of the container with panels, groups and grids of controls for the records of its effect.
void BuildAutomaticEditor(MPluginParameters& container, MControl& page);
