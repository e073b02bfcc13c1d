// The feature flags of FeatureConfig, described beside the records that they hold: in one place they would take the
// compiler three times as long as any other source.
#pragma once
#include "config/flags/FeatureConfig.h"

namespace config {

void DescribeEffectFlags(TypeBuilder<FeatureConfig>& t);
void DescribeEventFlags(TypeBuilder<FeatureConfig>& t);
void DescribeMenuFlags(TypeBuilder<FeatureConfig>& t);
void DescribeReportFlags(TypeBuilder<FeatureConfig>& t);
void DescribeTileFlags(TypeBuilder<FeatureConfig>& t);

}  // namespace config
