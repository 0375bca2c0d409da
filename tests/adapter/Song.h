#pragma once

#include <string_view>

// A song that uses every setting. Users have songs and presets like it, so nothing in it may change; new settings are
// added.
inline constexpr std::string_view song = R"song(
<settings Version="1" Bypass="1" AGC="1" upsampling="2" hqupsampling="0" MaxLFOBlockSize="64" ChannelMode="Surround"
    SurroundChannelsEnable="10110101" PresetIndex="2" CurrentPresetIndex="3" CurrentPresetChecksum="7"
    parameterDepth="0.5" parameterGain="6" parameterGainOut="-6" parameterSoftSaturation="0.25"
    parameterHigh-pass="2" HighPassF="2" HighPassType="HP 24" parameterLow-pass="4" LowPassF="4" LowPassType="LP 24"
    AutoListenEnabled="1" BandsPanelCollapsed="1" ControllersEnabled="1" NoteControllersEnabled="1">
<Preset0 parameterGain="3"/><Preset7 parameterGain="-3"/>
<PreviousNextPresetController Enabled="1" Controller="7" Channel="2"/>
<Graph>
    <point enabled="0" type="Notch" x="2" y="-12" q="5.893220" Order="3" L="0" R="0"
        Harmonics.Depth="-0.5" Harmonics.MaxCount="5" Harmonics.Semitones="7" Harmonics.Linear="1"
        Dynamics.Enabled="0" Dynamics.Depth="-12" Dynamics.Attack="0.25" Dynamics.Release="3" Dynamics.Threshold="0.75"
        Dynamics.LevelGain="-12" Dynamics.LinkChannels="0.25" Dynamics.Mode="Filtered" Dynamics.Shape="Linear"
        Dynamics.SideChain="1" Dynamics.BandPassEnabled="1" Dynamics.HighPass="2" Dynamics.HighPassQ="0.25"
        Dynamics.LowPass="3" Dynamics.LowPassQ="0.25"
        Dynamics.GainShapeEnabled="1" Dynamics.GainShapeShift="-0.5" Dynamics.GainShapeScale="3">
        <Harmonics Item1="0" Item15="0"/>
        <DynamicGainShape DrawingMode="1" SnapToGridX="1" SnapToGridY="1" OverrideUnitsX="3" OverrideUnitsY="4">
            <Point y="0.5" c="0.25" cx="0.5" Type="Stairs" SmoothingType="Mode 2" SmoothX1="0.25" SmoothX2="0.75"
                Flags="1"/>
            <Point x="1"/>
        </DynamicGainShape>
    </point>
    <point x="3"/>
</Graph>
<Areas RowHeight="49" FromTop="1" InvertRows="1" MaximizeRows="0" Alpha="0.25">
    <Item Name="Bass" Enabled="0" Row="2" Height="3" Color="11223344"><Min value="1.5"/><Max value="2.5"/></Item>
</Areas>
<Analyzer Enabled="1" EnableWhenHidden="0" Freeze="1" Pre="1" UseSideChain="1" AnalyzerChannelMode="Left"
    FFTSizePow="16" OverlapPow="9" SuperResolution="1" WindowType="Gauss" TimeResolution="0.75" PeakDetection="0.75"
    PeakDetectionThreshold="-75" AverageLength="0.75" Deharmonize="0.75" ViewType="2" Slope="-4.5" Gain="-24"
    ResolutiondB="-142" Normalize="0" Decay="0.75" Smoothness="0.15" MaximizedSmoothing="1" Alpha="0.25"
    ComparisonEnable="1">
    <Prefiltering Depth="0.25"><Point x="2" y="-12"/></Prefiltering>
    <Processor2 Enabled="1" Fill="1" Peaks="1" ShowColorValues="1" ShowColorValuesFill="1" OverrideColor="0"
        Color="11223344"/>
    <Comparison Fill="1" Peaks="1" ShowColorValues="1" ShowColorValuesFill="1" OverrideColor="0" Color="11223344"/>
    <Sonogram Enabled="1" Alpha="0.25"/>
    <Colors Color4="11223344"/>
</Analyzer>
<Controllers Complete="1">
    <Controller1 Enabled="1" Controller="7" Channel="2" ParameterName="Equalizer band 2 - Gain 2" Value="0.25"
        MaxValue="0.75" Range="0.5" FullRange="3" Invert="1"/>
    <Controller31 Enabled="1" NoParameter="1"/>
</Controllers>
<NoteControllers Complete="1">
    <NoteController1 Enabled="1" Mode="Switch" Note="60" Channel="2" ParameterName="Dry/wet" Value="0.25"
        MaxValue="0.75"/>
</NoteControllers>
<MultiParameters>
    <MultiParameter0 Enabled="1" Mode="Normal" ValueMode="By first parameter" Value="0.25" DefaultValue="0.75"
        Name="Air" Group="Tone" Info="Brighter">
        <Parameter ParameterEnabled="0" ParameterName="Input gain" Value="0.25" MaxValue="0.75" Range="0.5"
            FullRange="3" Invert="1" UseFirstRange="1" ShapeEnabled="1"><Shape><Point y="0.25"/></Shape></Parameter>
        <SpareParameter2 Value="0.25" MaxValue="0.75" Range="0.5"/>
    </MultiParameter0>
    <MultiParameter1 Mode="Switch" Value="1" SwitchTime="5" RampPosition="0.25" RampDirection="1"/>
    <MultiParameter3 Mode="Banks" BankCount="2">
        <Parameter ParameterName="Input gain" Interpolate="0">0000803E0000403F</Parameter>
    </MultiParameter3>
</MultiParameters>
<ActivePreset Edit="0" CurrentActivePreset="3"/>
</settings>)song";
