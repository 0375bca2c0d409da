#pragma once

#include "dsp/MEnvelope.h"
#include "io/xml/MXMLDocument.h"
#include "values/geometry/MPoint.h"

#include <functional>
#include <optional>
#include <span>

// The operations behind gestures and menu commands on a curve, without windows or pixels. Each operation leaves the
// points in order and in range, and none of them changes or deletes a locked point.

// Point indices in ascending order. Those that the curve doesn't have are ignored.
using MPointIndices = std::vector<int>;

// A curve with more points could be saved, but not loaded again.
inline constexpr int maximalEnvelopePoints = static_cast<int>(MXMLDocument::maximalListItems);

bool CanDelete(const MEnvelope::Point& point);
bool CanDrag(const MEnvelope::Point& point);

MPointIndices GetSelectedPoints(const MEnvelope& envelope);
MPointIndices GetAllPoints(const MEnvelope& envelope);
MPointIndices GetSelectedOrAllPoints(const MEnvelope& envelope);
bool IsInRectangle(const MEnvelope::Point& point, MPointD corner, MPointD otherCorner);
void ChangePoints(
    MEnvelope& envelope, const MPointIndices& indices, const std::function<void(MEnvelope::Point&)>& change);

// Inserts a point with the segment type and smoothing of its neighbour. Returns its index; nothing when there is no
// room.
std::optional<int> InsertPoint(MEnvelope& envelope, MPointD place);
void DeletePoints(MEnvelope& envelope, const MPointIndices& indices);
void DeleteSelected(MEnvelope& envelope);

// Moves points. Sideways they move as one, until the first meets a border or a point that stays; vertically each stops
// at the border by itself.
void MovePoints(MEnvelope& envelope, const MPointIndices& indices, MPointD delta);
// Spaces the points evenly between the first and the last of them. They may pass other points, so their new indices are
// returned.
MPointIndices DistributePoints(MEnvelope& envelope, const MPointIndices& indices);
// Moves the points up or down at random, by up to a tenth of the range.
void RandomizePoints(MEnvelope& envelope, const MPointIndices& indices);

void ClearCurvature(MEnvelope::Point& point);
void ClearSmoothing(MEnvelope::Point& point);
// Adds to a point's smoothing on both sides.
void AddSmoothing(MEnvelope::Point& point, double amount);

// Replaces the points by stairs of equal width.
void ReplaceBySteps(MEnvelope& envelope, std::span<const float> steps);
