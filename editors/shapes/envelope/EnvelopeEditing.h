#pragma once

#include "dsp/MEnvelope.h"
#include "io/xml/MXMLDocument.h"
#include "values/geometry/MPoint.h"

#include <functional>
#include <optional>
#include <span>

// What gestures and menu commands do to a curve, without windows or pixels. Each operation leaves the points in order
// and in range, and none of them changes or deletes a locked point.

// Rising. Those that the curve doesn't have are ignored.
using MPointIndices = std::vector<int>;

// A curve with more points could be saved, but not loaded again.
inline constexpr int maximalEnvelopePoints = static_cast<int>(MXMLDocument::mostListItems);

bool CanDelete(const MEnvelope::Point& point);
bool CanDrag(const MEnvelope::Point& point);

MPointIndices GetSelectedPoints(const MEnvelope& envelope);
MPointIndices GetAllPoints(const MEnvelope& envelope);
MPointIndices GetSelectedOrAllPoints(const MEnvelope& envelope);
bool IsInRectangle(const MEnvelope::Point& point, MPointD corner, MPointD otherCorner);
void ChangePoints(
    MEnvelope& envelope, const MPointIndices& indices, const std::function<void(MEnvelope::Point&)>& change);

// The new point continues the segment and the smoothing of its neighbour. Its index; nothing when it has no room.
std::optional<int> InsertPoint(MEnvelope& envelope, MPointD place);
void DeletePoints(MEnvelope& envelope, const MPointIndices& indices);
void DeleteSelected(MEnvelope& envelope);

// Sideways they move as one, until the first of them meets a border or a point that stays. Up and down each stops at
// the border by itself.
void MovePoints(MEnvelope& envelope, const MPointIndices& indices, MPointD way);
// They may pass other points on their way: the result says where they are afterwards.
MPointIndices DistributePoints(MEnvelope& envelope, const MPointIndices& indices);
// By up to a tenth of the range.
void RandomizePoints(MEnvelope& envelope, const MPointIndices& indices);

void ClearCurvature(MEnvelope::Point& point);
void ClearSmoothing(MEnvelope::Point& point);
// To both sides.
void AddSmoothing(MEnvelope::Point& point, double amount);

// Stairs of equal width take the place of the points.
void ReplaceBySteps(MEnvelope& envelope, std::span<const float> steps);
