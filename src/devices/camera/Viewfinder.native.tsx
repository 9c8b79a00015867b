import { Camera, CameraView } from 'expo-camera';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { DetectedCode, Symbology } from '#/devices/camera/symbologies';

export interface ViewfinderProps {
  /** False turns the camera off. */
  isActive: boolean;
  symbologies: Symbology[];
  /** Receives every visible code, also one that was seen before. */
  onDetect: (code: DetectedCode) => void;
  onRefused: () => void;
}

/** Shows the picture of the rear camera. */
export function Viewfinder({ isActive, symbologies, onDetect, onRefused }: ViewfinderProps) {
  const [isAllowed, setAllowed] = useState(false);
  const ask = useEffectEvent(async () => {
    const { granted } = await Camera.requestCameraPermissionsAsync();
    if (granted) setAllowed(true);
    else onRefused();
  });
  useEffect(() => void ask().catch(console.warn), []);

  if (!isAllowed || !isActive) return null;
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      barcodeScannerSettings={{ barcodeTypes: symbologies }}
      onBarcodeScanned={({ type, data }) => onDetect({ symbology: type, text: data })}
      onMountError={({ message }) => console.warn(message)}
    />
  );
}
